namespace Corvel.Asset;

/// <summary>Other versions of a bundle, named behind its own name: "fashion/thumbs_s/1-2.ex".</summary>
public enum Variants { Normal, Ex }
