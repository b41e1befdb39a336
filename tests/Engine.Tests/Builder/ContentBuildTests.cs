/*
 * Runs the whole ContentBuild on small content folders and looks at what it leaves in the build
 * folder. A test writes its sources with Write, calls Build, and then opens the bundles with
 * OpenAsync, reads their raw files with BundleFile, or reads the lists with Read. Content and
 * build folder lie under one temporary root that belongs to a single test, so several builds in a
 * row see each other's results, which the tests of repeated builds rely on. Faults come back as
 * text, not as exceptions.
 */
using ContentBuilder.Bundles;

namespace Engine.Tests.Builder;

public sealed class ContentBuildTests : IDisposable
{
    /// <summary>
    /// The smallest skeleton that the drawings here need. "parts" leads from the beginning of a
    /// group's id to its bone, and "sub" adds a second name to that bone. The 90 degrees of b_H
    /// matter: whatever hangs on it has its place and angle turned back in the expected results.
    /// </summary>
    const string Rig = """
        {
          "bones": {
            "b_B": {"parent": "bone", "pivot": [50, 60], "z": 0, "angle": 0},
            "b_ALT": {"parent": "b_B", "pivot": [45, 45], "z": 0, "angle": 0},
            "b_H": {"parent": "b_B", "pivot": [50, 40], "z": 0, "angle": 90}
          },
          "parts": { "m_B": {"bone": "b_B"}, "m_B-over": {"bone": "b_B", "sub": "s_LL"}, "m_ALT": {"bone": "b_ALT"}, "m_H": {"bone": "b_H"} }
        }
        """;

    readonly string root = Directory.CreateTempSubdirectory("content-").FullName;

    /// <summary>
    /// The file goes into the builtin bundle, so that one is built in each test and is part of the
    /// bundle counts below.
    /// </summary>
    public ContentBuildTests() => Write("builtin/config/SecureParameter.xml", "<SecureParameter password='secret'/>");

    public void Dispose() => Directory.Delete(root, recursive: true);

    /// <summary>
    /// The path is relative to the content folder. Missing folders are created and an existing file
    /// is overwritten, so a second call with the same path is how a test changes its content.
    /// </summary>
    void Write(string file, string text)
    {
        var path = Path.Combine(root, "content", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    (bool Done, string Output, string Errors) Build()
    {
        StringWriter output = new(), errors = new();
        // A new ContentBuild for each call: what a later build knows of an earlier one it can only
        // have from the disk.
        var done = new ContentBuild(Path.Combine(root, "content"), Path.Combine(root, "build")).Run(output, errors);
        // Takes the temporary folder out of the messages, so that they begin with the path as the
        // test gave it to Write.
        return (done, output.ToString().Trim(), errors.ToString().Replace(root + "/content/", "").Trim());
    }

    async Task<Bundle> OpenAsync(string name)
    {
        // The file is closed again when this returns, so the bundle cannot read from it when its
        // assets are loaded later.
        using var file = File.OpenRead(Path.Combine(root, "build", name));
        return (await Bundle.LoadAsync(file))!;
    }

    static string Svg(string content, string attributes = "viewBox='0 0 100 100'") =>
        $"<svg xmlns='http://www.w3.org/2000/svg' {attributes}>\n{content}\n</svg>";

    /// <summary>
    /// The clip has only the angle, with 15 as its last key; the scale, with its 1, must come from
    /// rest.xml. The bundle's name is the part of the clip's name before the underscore.
    /// </summary>
    [Fact]
    public async Task A_clip_takes_the_curves_that_it_lacks_from_the_rest()
    {
        Write("rig.json", Rig);
        Write("clips/rest.xml", "<Clip><curve of='b_B.angles.z' keys='0 0'/><curve of='b_B.scale.y' keys='0 1'/></Clip>");
        Write("clips/0_bow.xml", "<Clip><curve of='b_B.angles.z' keys='0 0, 1 15'/></Clip>");
        Assert.Equal("", Build().Errors);

        var clip = await (await OpenAsync("bundles/animation/0")).LoadAsync<Clip>("0_bow");
        Assert.Equal([("b_B.angles.z", 15.0), ("b_B.scale.y", 1.0)], clip!.Curves.Select(curve => (curve.Of, curve.Keys[^1].Value)));
    }

    /// <summary>
    /// The drawn rectangle reaches from (-6, -4) to (36, 28), around a nominal one of 30 by 20 at
    /// the origin. That leaves margins of 6, 4, 6 and 8, and the border is data-border plus margin:
    /// 5 + 6, 6 + 4, 7 + 6 and 8 + 8. The pivot is the middle of the nominal rectangle, (6 + 15) /
    /// 42 across and, counted from below, 1 - (4 + 10) / 32 = 0.5625.
    /// </summary>
    [Fact]
    public async Task A_nine_patch_keeps_its_rectangle_apart_from_rim_and_shadow()
    {
        Write(
            "builtin/kit/panel.svg", Svg("<rect x='-6' y='-4' width='42' height='32' fill='#102030'/>",
                "viewBox='-20 -20 80 80' data-size='30 20' data-border='5 6 7 8'"));
        Assert.Equal((true, "1 of 1 bundles built", ""), Build());

        var bundle = await OpenAsync(ContentBuild.Builtin);
        var sprite = (await bundle.LoadAsync<Sprite>("kit/panel"))!;

        Assert.Equal((42, 32), (sprite.Area.Width, sprite.Area.Height));
        Assert.Equal(new(6, 4, 6, 8), sprite.Margin);
        Assert.Equal(new(11, 10, 13, 16), sprite.Border);
        Assert.Equal(new(0.5f, 0.5625f), sprite.Pivot);
        // Pixels lie row by row in the whole page, so the sprite's corner is its y times the
        // page's width plus its x.
        Assert.Equal(new(0x10, 0x20, 0x30), sprite.Texture.Pixels[(int)sprite.Area.Y * sprite.Texture.Width + (int)sprite.Area.X]);
        bundle.Unload(true);
    }

    [Fact]
    public async Task Only_small_pictures_of_one_folder_share_a_page_and_a_change_draws_only_its_folder()
    {
        const string Square = "<rect width='100' height='100'/>";
        foreach (var name in new[] { "kit/a", "kit/b", "UI/Shop/c" }) Write($"builtin/{name}.svg", Svg(Square));
        Write("builtin/kit/large.svg", Svg(Square, "viewBox='0 0 100 100' data-density='3'"));
        Build();
        // Counted between the builds: the second may add a single file for UI/Shop, whereas
        // drawing the kit folder again would add more.
        var cached = Directory.GetFiles(Path.Combine(root, "build", "cache")).Length;
        Write("builtin/UI/Shop/c.svg", Svg("<rect width='100' height='100' fill='#102030'/>"));
        Build();

        var bundle = await OpenAsync(ContentBuild.Builtin);
        var shared = await PageOfAsync("kit/a");
        var changed = await PageOfAsync("UI/Shop/c");
        // Sprites of one page must hand out the same Texture object, so identity is what shows the
        // sharing. The picture with three times the density gets a page of its own, though it lies
        // in the same folder.
        Assert.Same(shared, await PageOfAsync("kit/b"));
        Assert.NotSame(shared, await PageOfAsync("kit/large"));
        Assert.Equal(new(0x10, 0x20, 0x30), changed.Pixels[50 * changed.Width + 50]);
        Assert.Equal(cached + 1, Directory.GetFiles(Path.Combine(root, "build", "cache")).Length);
        bundle.Unload(true);

        async Task<Texture> PageOfAsync(string sprite) => (await bundle.LoadAsync<Sprite>(sprite))!.Texture;
    }

    /// <summary>
    /// A circle in the key grey with a small brown square on it. Where the grey was, the texture
    /// turns black and the weight full red; the brown keeps its colour and has weight 0, so
    /// recolouring leaves it alone.
    /// </summary>
    [Fact]
    public async Task Key_greys_become_weights_without_fringes()
    {
        Write("rig.json", Rig);
        Write("items/1-2-3-F/art.svg", Svg("""
            <g id='m_B'><circle cx='50' cy='50' r='20' fill='#e6e6e6'/><rect x='45' y='45' width='10' height='10' fill='#5A4636'/></g>
            """, "viewBox='0 0 100 100' data-flags='k_TOP' data-trans='color body'"));
        Assert.True(Build().Done);

        var bundle = await OpenAsync("bundles/fashion/items/1-2");
        var sprite = (await bundle.LoadAsync<Sprite>("1-2-3-F/m_B"))!;
        // Counts from the sprite's own corner. The same area serves for texture and weights, as
        // both are laid out alike.
        Rgba At(Texture texture, int x, int y) => texture.Pixels[((int)sprite.Area.Y + y) * texture.Width + (int)sprite.Area.X + x];

        Assert.Equal(new Recolor(new Rgba(0xE6, 0xE6, 0xE6)), sprite.Keys);
        // The circle is 40 units wide and is drawn with 2 pixels to the unit. Pixel (40, 15)
        // therefore lies in the grey above the square, and (40, 40) in the middle of the square.
        Assert.Equal((80f, 80f), (sprite.Area.Width, sprite.Area.Height));
        Assert.Equal((new Rgba(0, 0, 0), new Rgba(255, 0, 0)), (At(sprite.Texture, 40, 15), At(sprite.Weights!, 40, 15)));
        Assert.Equal((new Rgba(0x5A, 0x46, 0x36), new Rgba(0, 0, 0)), (At(sprite.Texture, 40, 40), At(sprite.Weights!, 40, 40)));
        // Row 5 cuts through the circle's soft rim. Opacity and weight must agree there pixel by
        // pixel, or a recoloured edge would show a fringe.
        for (var x = 0; x < 80; x++) Assert.Equal(At(sprite.Texture, x, 5).A, At(sprite.Weights!, x, 5).R);
        bundle.Unload(true);
    }

    /// <summary>
    /// m_B-over has an entry of its own in the rig, while m_H-bow and m_H-snow fall back to m_H. A
    /// tip makes a spring bone of the group, and glitter makes particles of it, even though that
    /// group is hidden in the drawing.
    /// </summary>
    [Fact]
    public void Groups_hang_on_the_bones_that_their_names_tell()
    {
        Write("rig.json", Rig);
        Write("items/1-2-3-F/art.svg", Svg("""
            <g id='m_B-over'><rect width='9' height='9'/></g>
            <g id='m_H-bow' data-pivot='60 30' data-tip='60 10'><rect width='9' height='9'/></g>
            <g id='m_H-snow' data-pivot='60 30' data-glitter='fall' data-area='50 20' display='none'><rect width='9' height='9'/></g>
            """, "viewBox='0 0 100 100' data-flags='k_ACC k_PRI_OUTER'"));
        Assert.True(Build().Done);

        var text = BundleFile.Read(File.ReadAllBytes(Path.Combine(root, "build/bundles/fashion/items/1-2")))!["1-2-3-F.xml"]!.Value;
        // Places are in hundredths of the drawing and in the frame of the bone. The bow's pivot
        // (60, 30) lies 10 to the right of and 10 above b_H at (50, 40); turned back by the bone's
        // 90 degrees, that is (0.1, -0.1). The tip, 20 above the pivot, becomes (0.2, 0) in the
        // same way. The pictures themselves are turned by -90 so that they stand as drawn.
        Assert.Equal("""
            <Node name="1-2-3-F">
              <FashionFlag flagList="k_ACC, k_PRI_OUTER" />
              <SpringManager springBones="bow" />
              <Node name="b_B@s_LL@1-2-3-F" />
              <Node name="b_H@1-2-3-F">
                <Node name="bow" position="0.1 -0.1" angles="0 0 0">
                  <SpringBone />
                  <Node name="tip" position="0.2 0" />
                </Node>
                <Particles name="glitter" sprite="1-2-3-F/m_H-snow" position="0.1 -0.1" angles="0 0 -90" area="0.5 0.2" speed="-0.4" rate="3" life="2.2" size="0.18" spin="50" />
              </Node>
              <Node name="mesh">
                <Node name="left_down">
                  <BoneSprite name="m_B-over@1-2-3-F" sprite="1-2-3-F/m_B-over" bone="b_B@s_LL@1-2-3-F" />
                  <BoneSprite name="m_H-bow@1-2-3-F" sprite="1-2-3-F/m_H-bow" bone="bow" angles="0 0 -90" />
                </Node>
              </Node>
            </Node>
            """, System.Text.Encoding.UTF8.GetString(text.Span));
    }

    [Fact]
    public async Task In_lists_the_head_lies_between_the_hair_behind_it_and_the_locks_before_it()
    {
        // Adds a part for the hair behind the head, which the common rig lacks.
        Write("rig.json", Rig.Replace("\"m_H\"", "\"m_FuHR\": {\"bone\": \"b_H\"}, \"m_H\""));
        // data-for names the type of item whose picture gets this head, the same 102 as in the
        // drawing below.
        Write("mannequin.svg",
            Svg("<g id='head' data-for='102' data-view='0 0 90 90'><rect x='30' width='60' height='90' fill='#00FF00'/></g>"));
        Write("items/1-2-3-F/art.svg", Svg("""
            <g id='m_FuHR'><rect width='90' height='90' fill='#FF0000'/></g>
            <g id='m_H-lock'><rect x='60' width='30' height='90' fill='#0000FF'/></g>
            """, "viewBox='0 0 100 100' data-type='102'"));
        Assert.True(Build().Done);

        var bundle = await OpenAsync("bundles/fashion/thumbs_s/1-2");
        var sprite = (await bundle.LoadAsync<Sprite>("1-2-3-F_s"))!;
        Rgba At(int x) => sprite.Texture.Pixels[((int)sprite.Area.Y + 80) * sprite.Texture.Width + (int)sprite.Area.X + x];

        // The red hair spans the whole width, the green head covers it from 30 on, and the blue
        // lock covers both from 60 on. One pixel from each third thus shows the order of all three
        // layers.
        Assert.Equal([new(255, 0, 0), new(0, 255, 0), new Rgba(0, 0, 255)], [At(25), At(80), At(135)]);
        bundle.Unload(true);
    }

    [Fact]
    public async Task In_lists_clothes_lie_flat_with_the_sleeves_behind_the_body_and_what_a_wearer_covers()
    {
        Write("rig.json", Rig);
        // The sleeve is drawn after the body and spans the whole width, so the order in the file
        // alone would hide the green. The group laid-under is hidden in the drawing, yet it must
        // appear in the list's picture.
        Write("items/1-2-3-F/art.svg", Svg("""
            <g id='m_B'><rect x='30' width='30' height='90' fill='#00FF00'/></g>
            <g id='m_ALT'><circle cx='45' cy='45' r='45' fill='#FF0000'/></g>
            <g id='laid-under' display='none'><rect x='60' width='30' height='90' fill='#0000FF'/></g>
            """, "viewBox='0 0 100 100' data-type='200'"));
        Assert.True(Build().Done);

        var bundle = await OpenAsync("bundles/fashion/thumbs_s/1-2");
        var sprite = (await bundle.LoadAsync<Sprite>("1-2-3-F_s"))!;
        Rgba At(int x) => sprite.Texture.Pixels[((int)sprite.Area.Y + 80) * sprite.Texture.Width + (int)sprite.Area.X + x];

        // Red shows only where nothing else lies; the green body and the blue lining both cover
        // the sleeve.
        Assert.Equal([new(255, 0, 0), new(0, 255, 0), new Rgba(0, 0, 255)], [At(25), At(80), At(135)]);
        bundle.Unload(true);
    }

    /// <summary>
    /// The seat is written relative to the plank it is on: from (10, -50) to (-90, -75) is 100 to
    /// the left and 25 up, so (-1, 0.25). Its z of -1 takes back the plank's 1, which brings it
    /// before the plank. Facing right mirrors it with a scale of -1.
    /// </summary>
    [Fact]
    public void A_seat_on_a_plank_lies_where_it_is_drawn_and_before_the_plank()
    {
        Write("rig.json", Rig);
        Write("items/1-2-3-P/art.svg", Svg("""
            <g id='back-plank' data-pivot='10 -50'><circle r='9'/></g>
            <g id='marks'><circle id='Avorin1' cx='-90' cy='-75' data-on='back-plank' data-facing='right'/></g>
            """, "viewBox='0 0 100 100' data-type='413'"));
        Build();

        var bundle = BundleFile.Read(File.ReadAllBytes(Path.Combine(root, "build/bundles/pot/items/1-2")))!;
        Assert.Equal("""
            <Node name="1-2-3-P">
              <WorldSprite sprite="1-2-3-P/back-plank" name="back-plank" position="0.1 0.5 1">
                <Node name="Avorin1" scale="-1 1 1" position="-1 0.25 -1" />
              </WorldSprite>
            </Node>
            """, System.Text.Encoding.UTF8.GetString(bundle["1-2-3-P.xml"]!.Value.Span));
    }

    /// <summary>
    /// The fruit mark yields two nodes: the outer holds the depth, -1.2 and so before the crown at
    /// -1, and the inner holds the place and starts inactive. The fruit's sprite belongs to the
    /// tree's own bundle, though its drawing comes from the item that fruit_id names. A mark
    /// without coordinates lies at the origin.
    /// </summary>
    [Fact]
    public void A_tree_sways_and_bears_its_fruit()
    {
        Write("rig.json", Rig);
        Write("items/1-2-3-FR/icon.svg", Svg("<circle r='9'/>"));
        Write("items/1-2-3-P/tree.json", """{ "fruit_id": "1-2-3-FR" }""");
        Write("items/1-2-3-P/art.svg", Svg("""
            <g id='tree'><g id='crown'><circle r='9'/></g></g>
            <g id='marks'><circle id='fruit1' cx='50' cy='-100'/><circle id='icon'/></g>
            """, "viewBox='0 0 100 100' data-type='404'"));
        Build();

        var bundle = BundleFile.Read(File.ReadAllBytes(Path.Combine(root, "build/bundles/pot/items/1-2")))!;
        Assert.Equal("""
            <Node name="1-2-3-P">
              <Animator controller="builtin:room/tree" />
              <WorldSprite sprite="1-2-3-P/crown" name="crown" position="0 0 -1" />
              <Node name="icon" position="0 0 0" />
              <Node name="fruit1" position="0 0 -1.2">
                <Node name="fruit1" position="0.5 1" active="false">
                  <Animator controller="builtin:room/fruit" />
                  <WorldSprite name="fruit" sprite="1-2-3-P/fruit" scale="0.9" />
                </Node>
              </Node>
            </Node>
            """, System.Text.Encoding.UTF8.GetString(bundle["1-2-3-P.xml"]!.Value.Span));
    }

    /// <summary>
    /// The second item has no drawing of its own. It borrows that of 1-1-1-F and swaps one colour,
    /// which is matched without regard to upper or lower case. The icon must change along with the
    /// worn part.
    /// </summary>
    [Fact]
    public async Task An_item_can_be_like_another_in_other_colours()
    {
        Write("rig.json", Rig);
        Write("items/1-1-1-F/art.svg", Svg("<g id='m_B'><rect width='20' height='20' fill='#ff8e7f'/></g>"));
        Write("items/1-2-1-F/item.json", """
            { "name": "a", "type": "TOPS", "rarity": "NORMAL", "start_at": 1, "like": "1-1-1-F", "recolor": { "#FF8E7F": "#8CCBEA" } }
            """);
        Assert.True(Build().Done);

        var (items, icons) = (await OpenAsync("bundles/fashion/items/1-2"), await OpenAsync("bundles/fashion/thumbs_s/1-2"));
        var sprite = (await items.LoadAsync<Sprite>("1-2-1-F/m_B"))!;
        var icon = (await icons.LoadAsync<Sprite>("1-2-1-F_s"))!;

        // Bundles list their names in lower case, while the loads above find them as written.
        Assert.Contains("1-2-1-f", items.Names);
        Assert.Equal(
            new(0x8C, 0xCB, 0xEA), sprite.Texture.Pixels[((int)sprite.Area.Y + 5) * sprite.Texture.Width + (int)sprite.Area.X + 5]);
        Assert.Equal(new(0x8C, 0xCB, 0xEA), icon.Texture.Pixels[((int)icon.Area.Center.Y) * icon.Texture.Width + (int)icon.Area.Center.X]);
        items.Unload(true);
        icons.Unload(true);
    }

    /// <summary>
    /// The seven are the builtin bundle and three for each of the two items, which differ in the
    /// second number of their ids. Removing one item leaves 1 + 3 = 4, with nothing to build anew,
    /// and its old files must go as well.
    /// </summary>
    [Fact]
    public void Only_what_changed_is_built_again()
    {
        Write("rig.json", Rig);
        Write("builtin/a.xml", "<Node name='a'/>");
        Write("items/1-1-1-F/art.svg", Svg("<g id='m_B'/>"));
        Write("items/1-2-1-F/art.svg", Svg("<g id='m_B'/>"));
        Assert.Equal("7 of 7 bundles built", Build().Output);
        Assert.Equal("0 of 7 bundles built", Build().Output);

        Write("builtin/a.xml", "<Node name='b'/>");
        Assert.Equal("1 of 7 bundles built", Build().Output);

        Directory.Delete(Path.Combine(root, "content/items/1-2-1-F"), recursive: true);
        Assert.Equal("0 of 4 bundles built", Build().Output);
        Assert.False(File.Exists(Path.Combine(root, "build/bundles/fashion/items/1-2")));
    }

    /// <summary>
    /// After the failed build the disk holds the content 'b', while the last completed one was made
    /// from 'a'. Going back to 'a' looks like no change against that completed build, so one that
    /// compared only with it would leave 'b' in place. The final comparison also needs equal
    /// content to give equal bytes.
    /// </summary>
    [Fact]
    public void What_was_discarded_after_a_broken_off_build_is_gone_after_the_next()
    {
        string bundle = Path.Combine(root, "build", ContentBuild.Builtin), list = Path.Combine(root, "build/bundles/Android");
        Write("builtin/a.xml", "<Node name='a'/>");
        Build();
        var kept = File.ReadAllBytes(bundle);

        Write("builtin/a.xml", "<Node name='b'/>");
        // The list exists as a file from the first build and must go before a folder can take its
        // name.
        File.Delete(list);
        Directory.CreateDirectory(list);  // breaks it off once the bundles are written
        Assert.ThrowsAny<Exception>(() => Build());
        Assert.NotEqual(kept, File.ReadAllBytes(bundle));
        Directory.Delete(list);
        Write("builtin/a.xml", "<Node name='a'/>");

        Assert.True(Build().Done);
        Assert.Equal(kept, File.ReadAllBytes(bundle));
    }

    /// <summary>
    /// While an item is broken the build reports failure and the published route stays as it was.
    /// Once the faulty file is gone, none of the ten bundles (builtin and three for each item) may
    /// need building, so the failure must not have spoiled what was known of the others.
    /// </summary>
    [Fact]
    public void A_faulty_item_costs_no_other_that_is_already_built()
    {
        Write("rig.json", Rig);
        foreach (var id in new[] { "1-1-1-F", "1-2-1-F", "1-3-1-F" }) Write($"items/{id}/art.svg", Svg("<g id='m_B'/>"));
        Assert.True(Build().Done);
        var route = Read("manifest/manifest_routes");

        Write("items/1-2-1-F/item.json", "{");
        Assert.False(Build().Done);
        Assert.Equal(route, Read("manifest/manifest_routes"));
        File.Delete(Path.Combine(root, "content/items/1-2-1-F/item.json"));

        Assert.Equal("0 of 10 bundles built", Build().Output);
    }

    /// <summary>
    /// The folder follows from the type: the event ticket has one of its own, and the other two
    /// types here share "system".
    /// </summary>
    [Theory]
    [InlineData("EVENT_LOTTERY_TICKET", "event_ticket")]
    [InlineData("EXCLUSIVE_TICKET", "system")]
    [InlineData("GACHA_TICKET_3_DAY", "system")]
    public void A_tickets_picture_lies_where_its_category_leads(string type, string folder)
    {
        Write("items/1-1-1-TK/item.json", $$"""{ "name": "a", "type": "{{type}}", "rarity": "NORMAL", "start_at": 1 }""");
        Write("items/1-1-1-TK/icon.svg", Svg("<rect width='9' height='9'/>"));
        Write("rig.json", Rig);

        Assert.True(Build().Done);

        Assert.True(File.Exists(Path.Combine(root, "build/bundles", folder, "thumbs_s/1-1")));
    }

    /// <summary>
    /// The room uses the table and the table uses the fan, so the room's bundle needs both, the
    /// direct one first. A template in another bundle is addressed as bundle, colon, name.
    /// </summary>
    [Fact]
    public async Task The_lists_tell_what_each_bundle_needs_and_the_route_changes_with_the_content()
    {
        Write("rig.json", Rig);
        Write("items/1-1-1-P/template.xml", "<Node name='fan'/>");
        Write("items/1-2-1-P/template.xml", "<Node name='table'><Use template='pot/items/1-1:1-1-1-P'/></Node>");
        Write("items/1-3-1-P/template.xml", "<Node name='room'><Use template='pot/items/1-2:1-2-1-P'/></Node>");
        Assert.True(Build().Done);
        var route = Read("manifest/manifest_routes");

        var list = await OpenAsync("bundles/Android");
        var manifest = (await list.LoadAsync<BundleManifest>("AssetBundleManifest"))!;
        // A change in the fan alone must give a new route. The manifest was loaded before it and
        // is checked as it was then, whereas the sizes are read after the second build.
        Write("items/1-1-1-P/template.xml", "<Node name='big fan'/>");
        Assert.True(Build().Done);

        // Three bundles for each of the three items; the builtin one is not in the manifest.
        Assert.Equal(9, manifest.Bundles.Count);
        Assert.Equal(["pot/items/1-2", "pot/items/1-1"], manifest.Dependencies("pot/items/1-3"));
        Assert.Contains($"pot/items/1-1 {new FileInfo(Path.Combine(root, "build/bundles/pot/items/1-1")).Length}",
            Read("bundles/AssetSize").Split('\n'));
        Assert.NotEqual(route, Read("manifest/manifest_routes"));
        list.Unload(true);
    }

    [Fact]
    public void Another_password_ciphers_the_lists_anew()
    {
        Write("rig.json", Rig);
        Write("items/1-1-1-F/art.svg", Svg("<g id='m_B'/>"));
        Assert.True(Build().Done);
        var ciphered = File.ReadAllBytes(Path.Combine(root, "build/bundles/AssetCrcEnc"));

        Write("builtin/config/SecureParameter.xml", "<SecureParameter password='other'/>");
        // Makes the changed file look older than anything built, so a build that went by times
        // alone would miss it.
        File.SetLastWriteTimeUtc(Path.Combine(root, "content/builtin/config/SecureParameter.xml"), DateTime.UnixEpoch);
        Assert.True(Build().Done);

        Assert.NotEqual(ciphered, File.ReadAllBytes(Path.Combine(root, "build/bundles/AssetCrcEnc")));
    }

    /// <summary>
    /// Each line of art/names holds the source path and the published name, parted by a tab. The
    /// name carries 12 hexadecimal digits that change with the picture, and the file under the
    /// former name must disappear.
    /// </summary>
    [Fact]
    public void A_changed_picture_is_published_under_a_new_name()
    {
        Write("banners/spring/top.svg", Svg("<rect width='9' height='9' fill='#102030'/>"));
        Assert.True(Build().Done);
        var first = Read("art/names").Trim().Split('\t');
        Write("banners/spring/top.svg", Svg("<rect width='9' height='9' fill='#405060'/>"));
        Assert.True(Build().Done);
        var second = Read("art/names").Trim().Split('\t');

        Assert.Equal("banners/spring/top.svg", first[0]);
        Assert.Matches("^top-[0-9a-f]{12}[.]png$", first[1]);
        Assert.NotEqual(first[1], second[1]);
        // Started only here, for decoding the picture; the builds before it do without.
        using var phone = Headless.Start();
        Assert.Equal(100, Texture.Decode(File.ReadAllBytes(Path.Combine(root, "build/art", second[1])))!.Width);
        Assert.False(File.Exists(Path.Combine(root, "build/art", first[1])));
    }

    /// <summary>
    /// The bundle takes the folder's path in lower case and holds the template, the picture and the
    /// clip, the latter two named by their path within the folder. The loose notes.json stays out,
    /// and the picture is not published as art either. The second of the two bundles is the builtin
    /// one.
    /// </summary>
    [Fact]
    public async Task A_folder_with_a_template_becomes_a_bundle_named_by_its_path()
    {
        Write("skins/Winter/footer.xml", "<Image name='footer' at='fill' sprite='parts/snow'/>");
        Write("skins/Winter/parts/snow.svg", Svg("<rect width='100' height='100'/>"));
        Write("skins/Winter/parts/fall.xml", "<Clip length='1'/>");
        Write("skins/Winter/notes.json", "{}");
        Assert.Equal((true, "2 of 2 bundles built", ""), Build());

        var bundle = await OpenAsync("bundles/skins/winter");

        Assert.Equal(["footer", "parts/fall", "parts/snow"], bundle.Names);
        Assert.Equal("", Read("art/names"));
        bundle.Unload(true);
    }

    string Read(string file) => File.ReadAllText(Path.Combine(root, "build", file));

    [Theory]
    [InlineData("builtin/a.xml", "<Node name='a'>\n<Use template='b'/></Node>", "builtin/a.xml:2: there is no template 'b'")]
    [InlineData("builtin/a.xml", "<Node name='a'>\n\n<Image sprite='b'/></Node>", "builtin/a.xml:3: there is no sprite 'b'")]
    [InlineData("builtin/a.xml", "<Node name='a'>\n<Label size='19'/></Node>",
        "builtin/a.xml:2: size=\"19\" is hard to read: texts have at least 20")]
    [InlineData("builtin/a.xml", "<Node name='a'>\n", "builtin/a.xml:2: ")]
    [InlineData("builtin/a.svg", "<svg xmlns='http://www.w3.org/2000/svg'\n viewBox='0 0 10'/>",
        "builtin/a.svg:1: viewBox needs 4 numbers")]
    [InlineData("builtin/a.svg", "<svg", "builtin/a.svg:1: ")]
    [InlineData("items/1-2-3-F/art.svg", "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9'>\n\n<g id='x_B'/></svg>",
        "items/1-2-3-F/art.svg:3: 'x_B' begins with no part")]
    [InlineData("items/1-2-3-P/art.svg", "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 9 9' data-type='416'>\n<g id='feet'/></svg>",
        "items/1-2-3-P/art.svg:2: 'feet' would stay behind")]
    [InlineData("items/1-2-3-F/item.json", "{\n\"like\": \"1-2-9-F\" }", "items/1-2-3-F/item.json:2: there is no drawing of 1-2-9-F")]
    [InlineData("items/1-2-3/item.json", "{}", "items/1-2-3:1: an item's id has four parts")]
    [InlineData("items/1-2-3-F/item.json", "{ \"type\": \"TOPS\" }", "items/1-2-3-F/item.json:1: 1-2-3-F has no picture")]
    [InlineData("clips/0_a.xml", "<Clip>\n<curve of='b_X.angles.z' keys='0 0'/></Clip>", "clips/0_a.xml:2: the avatars have no 'b_X'")]
    [InlineData("clips/0_a.xml", "<Clip>\n<curve of='b_B.angles.z' keys='0 0, 1'/></Clip>", "clips/0_a.xml:2: '1' is no key")]
    [InlineData("clips/0_a.xml", "<Clip>\n<curve of='b_B.angles.z' keys='0 0'/></Clip>", "clips/0_a.xml:2: rest.xml has no 'b_B.angles.z'")]
    [InlineData("clips/0_a.xml", "<Clip>\n<event name='PlaySE' text='se_a'/></Clip>", "clips/0_a.xml:2: there is no sound 'se_a'")]
    [InlineData("clips/0_a.xml", "<Clip>\n<event name='AddObject' text='1@b_B@avorin/fan/fan'/></Clip>",
        "clips/0_a.xml:2: there is no object 'avorin/fan/fan'")]
    [InlineData("clips/0_a.xml", "<Clip>\n<event name='Jump'/></Clip>", "clips/0_a.xml:2: there is no event 'Jump'")]
    [InlineData("looks/a.json", "{ \"wearing\": {\n \"eye\": { \"id\": \"1-2-9-F\" } } }", "looks/a.json:2: eye: 1-2-9-F is no such item")]
    [InlineData("looks/a.json", "{}", "looks/a.json:1: the outfit has no frontHair")]
    [InlineData("looks/a.json", "{ \"color\": {\n \"bodyIndex\": 2 } }", "looks/a.json:2: bodyIndex: there is no colour 2")]
    [InlineData("rooms/a.json", "{\n \"equipItems\": [] }", "rooms/a.json:2: SKY_DECO_TOP is empty")]
    [InlineData("skins/a/skin.json", "{\n \"title_image\": \"skins/a/title\" }",
        "skins/a/skin.json:2: there is no template 'skins/a/title'")]
    [InlineData("world/rules/a.json", "{\n \"looks\": [\"a\"] }", "world/rules/a.json:2: looks: there is no 'a'")]
    [InlineData("required/a.json", "{ \"assets\": [\n \"config/SecureParameter\",\n \"a/b\"] }",
        "required/a.json:3: assets: there is no 'a/b'")]
    [InlineData("pages/a.txt", "# a\n[b](b.txt)", "pages/a.txt:2: there is no page 'b.txt'")]
    [InlineData("pages/a.txt", "# a\n![a](a.txt)", "pages/a.txt:2: there is no picture 'a.txt'")]
    [InlineData("announcements/a/announcement.json", "{ \"number\": 1, \"detail\": {\n \"web_url\": \"rig.json\" } }",
        "announcements/a/announcement.json:2: web_url: there is no page 'rig.json'")]
    public void A_fault_is_told_with_file_and_line(string file, string text, string fault)
    {
        // Written for every row, so that a missing rig is not the fault that gets reported.
        Write("rig.json", Rig);
        Write(file, text);

        var (done, _, errors) = Build();

        Assert.False(done);
        // One fault can bring further messages with it, so it is enough that some line begins as
        // expected.
        Assert.Contains(errors.Split('\n'), line => line.StartsWith(fault, StringComparison.Ordinal));
    }
}
