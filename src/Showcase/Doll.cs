/*
 * Dresses an avatar: Wear hangs a clone's bones on the body's bones of the same name, colours its
 * sprites and collects pairs of open and closed eyes. BlinkAsync and Sit then only switch pictures
 * on and off, and Paint sets the drawing order and the body's skin. The count of worn items and
 * the eye pairs only grow, as nothing here takes an item off. Sit and Paint reach just what hangs
 * on the doll at that moment, so they belong after Wear.
 */
using System.Numerics;
using Engine;
using Varnel.Ostrel.Avatar;

namespace Showcase;

/// <summary>An avatar for show: worn items hang on the body's bones and take its colours.</summary>
sealed class Doll : Component
{
    /// <summary>How deep a mesh lies below its bone; items put on later lie in front.</summary>
    static readonly (string Part, float Depth)[] depths = [("s_FHR", -0.1f), ("s_FuHR", 0.9f), ("s_EXT_uBF", 0.8f), ("s_BCL", 0.6f), ("s_FAB", -0.08f)];
    /// <summary>
    /// The count starts at 1, so an s_BCL of the third item lies at 0.6 - 0.003 = 0.597. The
    /// narrowest gap in the table, 0.02 between s_FAB and s_FHR, is used up after 20 items.
    /// </summary>
    const float itemStep = -0.001f;

    static readonly Recolor cheek = new(new(0xFF, 0xB3, 0xB3)), mouth = new(new(0x8A, 0x3F, 0x3A), new(0xE4, 0x69, 0x5E));
    static readonly string[] patterns = ["m_EYE_L_", "m_EYE_R_", "m_EYB_L_", "m_EYB_R_", "m_MT_"];

    readonly List<(Node Open, Node Closed)> eyes = [];
    int worn;

    public void Wear(Node template, Recolor skin, Recolor hair, Recolor eye, Recolor brow)
    {
        var item = template.Clone(Node.Find("items"));
        var colors = item.Get<ColorTransFlag>();
        worn++;
        foreach (var bone in item.Children)
        {
            if (!bone.Name.StartsWith("b_", StringComparison.Ordinal)) continue;

            // The part after an @ is cut off to find the parent: b_LL@x would hang on b_LL.
            var at = bone.Name.IndexOf('@');
            var parent = Node.Search(at < 0 ? bone.Name : bone.Name[..at])!;
            // A name without a listed part gets the default tuple, and so depth 0.
            var depth = depths.FirstOrDefault(one => bone.Name.Contains(one.Part)).Depth;
            bone.SetParent(parent);
            bone.Position = bone.Position with { Z = depth + worn * itemStep };
        }

        if (item.Get<FashionFlag>()?.flagList.Contains(FashionFlag.FlagType.k_SK) == true)
            Node.Search("b_LL")!.Position += new Vector3(0, 0, 0.15f);  // skirts hang before both legs

        foreach (var mesh in item.Below<BoneSprite>(sleeping: true))
        {
            mesh.Node.Active = Stands(mesh.Name);
            // Without colour transfer a sprite keeps its colours, and its eyes don't blink either,
            // because the pairs are collected further down.
            if (colors is not { IsColorTrans: true }) continue;

            mesh.Recolor = mesh.Name.Contains("HR") ? hair : mesh.Name.Contains("_EYE_") ? eye : mesh.Name.Contains("_EYB_") ? brow
                : mesh.Name.Contains("_CK") ? cheek : mesh.Name.Contains("_MT_") ? mouth : mesh.Recolor;
            // Comes after the choice by name, so that skin wins over it.
            if (colors.IsBodyAbsorb || mesh.Name is "m_F" || mesh.Name.Contains("m_NS")) mesh.Recolor = skin;
            // m_EYE_L_01 is paired with m_EYE_L_03, which Stands keeps off until Close shows it.
            if (mesh.Name.Contains("_EYE_") && mesh.Name.Contains("_01") && item.Search(mesh.Name.Replace("_01", "_03")) is { } closed) eyes.Add((mesh.Node, closed));
        }
    }

    /// <summary>Of a face's pictures the first shows, and skirts hang as they do while standing.</summary>
    static bool Stands(string name) => !name.Contains("_sit") && (!patterns.Any(name.Contains) || name.Contains("_01"));

    /// <summary>What hangs over the legs has one picture for standing and one for sitting.</summary>
    public void Sit(bool on)
    {
        foreach (var mesh in Node.Below<BoneSprite>(sleeping: true))
            if (mesh.Name.Contains("_sit") || mesh.Name.Contains("_stand")) mesh.Node.Active = mesh.Name.Contains("_sit") == on;
    }

    public async Task BlinkAsync()
    {
        // The loop has no exit of its own; both waits take Gone so that it can end with the doll.
        while (true)
        {
            await Wait.Seconds(Dice.Next(1.5f, 5f), Gone);
            Close(true);
            await Wait.Seconds(0.12, Gone);
            Close(false);
        }
    }

    void Close(bool on)
    {
        foreach (var (open, closed) in eyes) (open.Active, closed.Active) = (!on, on);
    }

    public void Paint(Recolor skin, int order)
    {
        foreach (var mesh in Node.Below<BoneSprite>(sleeping: true))
        {
            mesh.Order = order;
            // Sprites below a FashionFlag belong to an item and keep the colours from Wear.
            if (mesh.Node.Above<FashionFlag>() == null) mesh.Recolor = skin;
        }
    }
}
