/*
 * Checks where elements end up, which faults are reported about them and which quads are drawn for
 * them. A test builds a small tree and calls App.Step to lay it out, or RebuildLayoutNow for a
 * result within the frame. It then compares rectangles, the texts of LayoutFaults, or the vertices
 * that BuildQuads leaves in App.Interface. The expected numbers count from the lower left corner
 * of a window of 1920 by 1080, with y going up.
 */
using Vantor.Interface;

namespace Vantor.Tests.Interface;

public sealed class LayoutTests : ScreenTest
{
    [Fact]
    public void What_is_cut_off_or_overlaps_is_named_until_a_shade_covers_it()
    {
        // Has no fault and must stay out of the list below.
        Screen.Button("Sound").At(Anchor.Center);
        Screen.Label("Under").At(Anchor.Top);
        Screen.Label("Over").At(Anchor.Top, 10);
        Screen.Box("edge").Stretch().Label("Outside").At(Anchor.Left, -20);
        Screen.Label("Far too long").Shortened().At(Anchor.Bottom).Sized(40, 20);
        Screen.Panel().At(Anchor.Right, 200).Sized(30).AsRow().Label("Spilling");
        App.Step();
        // The comparison includes the order of the faults: the overlap comes last, although its
        // two labels were built before the others.
        Assert.Equal(
            [
                "\"Outside\" (Screen/edge/text) leaves the window", "\"Far too long\" (Screen/text) is shortened",
                "\"Spilling\" (Screen/panel/text) leaves its plate", "\"Over\" (Screen/text) overlaps \"Under\" (Screen/text)",
            ],
            App.Interface.LayoutFaults());

        // The shade covers the whole screen, so faults beneath it no longer count.
        Screen.Shade();
        App.Step();
        Assert.Empty(App.Interface.LayoutFaults());
    }

    [Fact]
    public void A_word_behind_a_plate_is_named_unless_the_plate_is_a_notice_above_everything()
    {
        Screen.Label("Sunk").At(Anchor.Center);
        var raft = Ui.Screen("Raft", order: 1).Panel().Sized(200);
        App.Step();
        Assert.Equal(["\"Sunk\" (Screen/text) is covered by Raft/panel"], App.Interface.LayoutFaults());

        // This raises the canvas of the whole Raft screen. Above the order of tooltips a plate may
        // hide words without being reported.
        raft.RectTransform.Canvas!.Order = Ui.TooltipOrder + 1;
        App.Step();
        Assert.Empty(App.Interface.LayoutFaults());
    }

    [Fact]
    public void Only_where_keys_move_the_focus_a_control_that_they_pass_by_may_cover_something_else()
    {
        Screen.Box("sea").Stretch().Label("Sunk").At(Anchor.Center);
        // Keys pass by this button, so while they move the focus it may lie over the label.
        Screen.Box("desk").Stretch().Box("hatch").Sized(200).Add(new Button { Navigable = false });
        App.Step();
        Assert.Empty(App.Interface.LayoutFaults());
        // No step follows, so LayoutFaults has to look at this setting when it is called. The
        // control's name is empty because it has no text.
        App.Interface.Focus.Navigates = false;
        Assert.Equal(["the control \"\" (Screen/desk/hatch) overlaps \"Sunk\" (Screen/sea/text)"], App.Interface.LayoutFaults());
    }

    [Fact]
    public void Anchors_follow_the_parent_and_a_written_world_position_sticks()
    {
        var parent = Screen.Box().At(Anchor.TopRight, 40, 20).Sized(400, 200);
        var child = parent.Box().Stretch(new Insets(10, 20, 30, 40));
        // The parent spans 1480 to 1880 across and 860 to 1060 up. Insets of 10 left, 20 top, 30
        // right and 40 bottom leave x 1490, y 900, width 360 and height 140.
        Assert.Equal(new Rect(1490, 900, 360, 140), child.WorldRect);

        // The right edge stays at 1880, so the left one moves to 1680 and the child to 1690. The
        // new place is read without a step.
        parent.SizeDelta = new Vector2(200, 200);
        Assert.Equal(new Rect(1690, 900, 160, 140), child.WorldRect);

        // The child is stretched to its parent, yet the next step must keep both the written
        // position and the size of 160 by 140.
        child.Position = new Vector3(100, 200, 0);
        App.Step();
        Assert.Equal(new Vector2(100, 200), Middle(child));
        Assert.Equal(new Vector2(160, 140), child.Size);
    }

    [Fact]
    public void A_row_shares_out_spare_room_and_passes_by_what_is_hidden_or_placed_by_hand()
    {
        var row = Screen.Row(10, padding: 5).At(Anchor.BottomLeft).Sized(400, 0);
        var first = row.Box().Sized(50, 30);
        var hidden = row.Box().Sized(70, 90).Shown(false);
        // An anchor of its own takes this box out of the row; otherwise its 500 would upset all
        // the sums below.
        row.Box().At(Anchor.Center).Sized(500);
        var (one, three) = (row.Box().Sized(0, 10).Grow(), row.Box().Sized(0, 10).Grow(3));
        App.Step();
        // Of 400, padding takes 10, the first box 50 and two gaps 20. The remaining 320 is shared
        // 1 to 3 as 80 and 240. The row is as high as its tallest box, 30, so those of 10 sit 10
        // higher than its base at 5.
        Assert.Equal(
            [new(5, 5, 50, 30), new(65, 15, 80, 10), new(155, 15, 240, 10)], new[] { first.WorldRect, one.WorldRect, three.WorldRect });

        hidden.Shown(true);
        // Asking a member is enough to lay out the row. The shown box takes 70 and a gap of 10, so
        // 240 remains and a quarter is 60; its height of 90 and the padding make 100.
        first.RebuildLayoutNow();
        Assert.Equal((100, 60), (row.Size.Y, one.Size.X));
    }

    [Fact]
    public void Wrapped_text_makes_its_column_higher_in_the_same_frame()
    {
        var column = Screen.Column(padding: 10).Sized(200, 0);
        var text = column.Paragraph("One");
        App.Step();
        // Taking off the padding of 10 above and below leaves the height of one line.
        float line = column.Size.Y - 20;

        text.Value = "Your ship stays behind without you. You get no rewards.";
        // One step must do both: wrap the text to the column's width and then fit the column to
        // the lines.
        App.Step();
        Assert.Equal(3, text.LineCount);
        Assert.Equal(3 * line + 20, column.Size.Y, 0.01f);
    }

    [Fact]
    public void Grid_element_and_aspect_decide_sizes()
    {
        var grid = Screen.Box().At(Anchor.BottomLeft).Sized(330, 0).AsGrid(new Vector2(100, 50), spacing: 10);
        var cells = Enumerable.Range(0, 4).Select(_ => grid.Box()).ToList();
        var column = Screen.Column().Sized(300, 0);
        var picture = column.Box().Add(new AspectFitter { Ratio = 2 });
        var element = column.Box().Sized(0, 20).Add(new LayoutElement { PreferredHeight = 70 });
        App.Step();
        // Three cells and two gaps take 320 of 330, so the fourth cell begins a second row, at the
        // bottom left.
        Assert.Equal(new Rect(0, 0, 100, 50), cells[3].WorldRect);
        Assert.Equal(new Vector2(300, 150), picture.RectTransform.Size);
        // The picture is 300 wide at a ratio of 2, so 150 high, and the element's preferred 70
        // wins over its own 20. With the element switched off, 150 and 20 make 170.
        Assert.Equal(220, column.Size.Y);

        element.Enabled = false;
        App.Step();
        Assert.Equal(170, column.Size.Y);
    }

    [Fact]
    public void Whatever_a_settled_layout_depends_on_counts_in_the_frame_in_which_it_changes()
    {
        var column = Screen.Column();
        var text = column.Label("One", TextStyle.Small);
        var element = column.Box().Add(new LayoutElement { PreferredHeight = 70 });
        var picture = column.Box().Sized(40, 0).Add(new AspectFitter { Ratio = 2 });
        var (box, other) = (column.Box().Sized(20), Screen.Box());
        // The changes run on the same column, each starting from what those before it left. Their
        // order matters: a member has to leave before it can join, and be switched off before it
        // can be switched on.
        Dictionary<string, Action> changes = new()
        {
            ["words"] = () => text.Value = "One and\ntwo",
            ["letters"] = () => text.Style = TextStyle.Headline,
            ["the layout's fields"] = () => column.Object.Get<StackLayout>()!.Spacing = 10,
            ["an element's fields"] = () => element.PreferredHeight = 50,
            ["a proportion"] = () => picture.Ratio = 1,
            ["a size"] = () => box.OwnSize = new Vector2(20, 30),
            ["a member leaves the layout"] = () => box.IgnoresLayout = true,
            ["a member joins the layout"] = () => box.IgnoresLayout = false,
            ["a member is switched off"] = () => box.Object.Active = false,
            ["a member is switched on"] = () => box.Object.Active = true,
            ["a member goes"] = () => box.Object.SetParent(other.Object),
            ["a member comes"] = () => box.Object.SetParent(column.Object),
            ["a component is switched off"] = () => element.Enabled = false,
            ["a small window"] = () => (text.Style, App.ScreenSize) = (TextStyle.Small, new Vector2(1280, 720)),
        };
        // The layout has to settle first, so that a new height can come only from the change under
        // test.
        App.Step(3);
        foreach (var (what, change) in changes)
        {
            float before = column.Size.Y;
            change();
            App.Step();
            float after = column.Size.Y;
            // A rebuild on demand gives the height to compare with. One step must have reached it,
            // and it must differ from the height before, or the change would prove nothing.
            column.RebuildLayoutNow();
            Assert.True(after != before && after == column.Size.Y, $"{what}: {before}, then {after}, but {column.Size.Y} is right");
        }
    }

    /// <summary>
    /// The window of 960 by 1080 keeps the usual height, so its width alone must enlarge the text;
    /// 1280 by 1024 is neither low nor narrow enough.
    /// </summary>
    [Theory]
    [InlineData(1280, 1024, false)]
    [InlineData(1280, 720, true)]
    [InlineData(960, 1080, true)]
    public void Small_text_is_larger_in_a_low_or_narrow_window(float width, float height, bool isLarger)
    {
        var text = Screen.Label("One", TextStyle.Small);
        App.Step(2);
        float usual = text.RectTransform.Size.Y;
        App.ScreenSize = new Vector2(width, height);
        App.Step(2);
        Assert.Equal(isLarger, text.RectTransform.Size.Y > usual);
    }

    [Fact]
    public void A_size_asked_for_at_once_is_that_of_the_next_frame()
    {
        var list = Screen.Column().Stretch().Box().Grow().Box().Stretch();
        // The innermost box gets its size from two parents that have not been laid out yet, so the
        // call has to start with them.
        list.RebuildLayoutNow();
        var early = list.Size;
        App.Step();
        // The 1080 rules out that both sizes agree only because both are still 0.
        Assert.Equal((list.Size, 1080), (early, early.Y));
    }

    [Fact]
    public void Quads_inherit_opacity_pass_mesh_effects_and_share_a_draw_until_a_mask_comes()
    {
        var faded = Screen.Box().With(box => box.Add(new CanvasGroup { Alpha = 0.5f }));
        faded.Plate(Color.White).Sized(10).With(plate => plate.Add(new CanvasGroup { Alpha = 0.5f })).Add(new Marking());
        Screen.Label("ab");
        var mask = Screen.Box().Sized(50).Add(new Mask());
        mask.Plate(Color.White).Sized(10);
        mask.Plate(Color.White).At(Anchor.Center, 900).Sized(10);
        App.Step();
        App.Interface.BuildQuads();
        // Four quads are the faded plate, two letters and the first masked plate; the one placed
        // 900 away is outside the mask and dropped. The mask begins the second draw.
        Assert.Equal((4, 2), App.Interface.Counts);
        // The nested groups multiply, 0.5 by 0.5. The first vertex belongs to the faded plate, so
        // its Uv1 shows that Marking ran.
        Assert.Equal((0.25f, Vector4.One), (App.Interface.Vertices[0].Opacity, App.Interface.Vertices[0].Uv1));
    }

    [Fact]
    public void A_mask_cuts_no_border_off_a_plate_of_its_size()
    {
        // The edges at 10.6 and 31.4 fall between pixels, where rounding the mask and the plate
        // differently would cut off a border.
        Screen.Box().Sized(20.8f).At(Anchor.BottomLeft, 10.6f, 10.6f).Add(new Mask()).Plate(Color.White).Stretch();
        App.Step();
        App.Interface.BuildQuads();

        // A quad is a pixel wider on each side than the plate on it.
        Vector2[] corners = [.. App.Interface.Vertices[..4].ToArray().Select(vertex => new Vector2(vertex.Position.X, vertex.Position.Y))];
        var plate = Rect.FromCorners(corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max)).Grown(-1);
        Assert.Equal(plate, Screen.Placed[^1].Clip.Area);
    }

    [Fact]
    public void A_full_atlas_starts_again_and_what_stays_on_the_screen_is_repainted()
    {
        Screen.Icon("close");
        var growing = Screen.Icon("shield");
        // A new size on each pass asks the atlas for another picture, until it is full and its
        // generation changes.
        for (int size = 380; App.Interface.Atlas.Generation == 0; size--)
        {
            growing.Sized(size);
            App.Step();
            App.Interface.BuildQuads();
        }

        // Vertices 0 and 2 are opposite corners of the first quad, the close icon, which was not
        // resized. A filled pixel at its middle shows that it was painted again in the new atlas.
        var middle = (App.Interface.Vertices[0].Uv0 + App.Interface.Vertices[2].Uv0) / 2 * GlyphAtlas.Side;
        Assert.Equal(255, App.Interface.Atlas.Texture.Pixels[(int)middle.Y * GlyphAtlas.Side + (int)middle.X]);
    }

    sealed class Marking : Component, IMeshEffect
    {
        /// <summary>
        /// Touches one vertex, the one that the test reads back.
        /// </summary>
        public void Modify(UiMesh mesh) => mesh.Vertices[0].Uv1 = Vector4.One;
    }
}
