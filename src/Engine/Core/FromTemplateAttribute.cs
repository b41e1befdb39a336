namespace Engine;

/// <summary>Marks what a template may set, a clone copies and a clip may write.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FromTemplateAttribute : Attribute;
