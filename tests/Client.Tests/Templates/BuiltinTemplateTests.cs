/*
 * Loads the built-in templates by name on a headless phone and checks two things: that they load,
 * clone and are destroyed without logging a fault, and that optional template fields are filled
 * somewhere. PartsOf collects the filled fields of a component, and NameOf gives them the
 * "Type.field" form in which they are compared with those declared in the program's assembly.
 */
using System.Reflection;
using Engine;
using Varnel.Ostrel;

namespace Client.Tests.Templates;

public class BuiltinTemplateTests
{
    /// <summary>
    /// DeclaredOnly makes the walk in PartsOf see a field once, at the class that declares it,
    /// private fields of base classes included.
    /// </summary>
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Optional parts that no template here has, since items bring them or the game does without.</summary>
    static readonly string[] meantToLack =
    [
        "BoolSpriteChanger.falseSprite", "BoolSpriteChanger.trueSprite", "EffectHolder.place", "H6FashionObject.zqfBytes",
        "H6RoomObject.zqfBytes", "ItemIconSprite.defaultIcon", "NativeText.parentRect", "NativeTextRect.parentRect",
        "Q7RawImage.errorTexture", "SpringBone.tip",
    ];

    /// <summary>Needs the built content, as the program itself does.</summary>
    [Fact]
    public async Task Every_template_can_be_shown_and_every_optional_part_is_in_one()
    {
        using var phone = Headless.Start();
        var faults = new List<string>();
        var found = new HashSet<string>();
        Log.Written += faults.Add;
        foreach (var name in Bundle.Builtin.Names)
        {
            var load = Bundle.Builtin.LoadAsync<Node>(name);
            // Frames cost no real time, but decoding does. Awaiting an unfinished load would hang the run.
            Assert.True(phone.Until(() => load.IsCompleted, seconds: 100_000), name);
            if (load.IsFaulted) faults.Add(load.Exception.InnerException!.Message);
            else if (await load is { } template)
            {
                // One template with the part is enough, so the names of all templates go into one
                // set.
                found.UnionWith(template.Below<Component>(sleeping: true).SelectMany(PartsOf));
                template.Clone().Destroy();
            }
        }
        Log.Written -= faults.Add;

        Assert.NotEmpty(Bundle.Builtin.Names);
        Assert.Empty(faults);
        var optional = typeof(AbstractSubLayer).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Component)) && !type.IsGenericType)
            .SelectMany(type => type.GetFields(Own)).Where(IsOptional).Select(NameOf);
        // Equality works both ways: a part that is newly missing fails, and so does a listed one
        // that now turns up. The list must stay in ordinal order.
        Assert.Equal(meantToLack, optional.Except(found).Order(StringComparer.Ordinal));
    }

    static IEnumerable<string> PartsOf(Component component)
    {
        for (var type = component.GetType(); type != typeof(Component); type = type!.BaseType)
        {
            foreach (var field in type!.GetFields(Own))
                if (IsOptional(field) && field.GetValue(component) is not null) yield return NameOf(field);
        }
    }

    /// <summary>
    /// Value types are left out first, as a nullable number would also read as Nullable.
    /// </summary>
    static bool IsOptional(FieldInfo field) => field.IsDefined(typeof(FromTemplateAttribute))
        && !field.FieldType.IsValueType && new NullabilityInfoContext().Create(field).ReadState == NullabilityState.Nullable;

    static string NameOf(FieldInfo field) => $"{field.DeclaringType!.Name}.{field.Name}";
}
