/*
 * Switches the interface to reading from the right before each test and checks what is mirrored
 * and what is not. World rectangles still count from the left edge of the window, so a mirrored
 * place appears as a larger x. Rectangles do not tell whether a picture is flipped, so IsUpright
 * looks at the vertices that Quads collects for an element.
 */
using Vantor.Controls;
using Vantor.Interface;

namespace Vantor.Tests.Interface;

/// <summary>Screens of a language that is read from the right.</summary>
public sealed class MirrorTests : ScreenTest
{
    public MirrorTests() => App.Interface.ReadsFromRight = true;

    [Fact]
    public void Whatever_places_its_children_does_so_from_the_right_and_the_sea_keeps_its_sides()
    {
        var title = Screen.Label("Title").At(Anchor.TopLeft, 40, 20);
        var grid = Screen.Box().At(Anchor.BottomLeft).Sized(330, 0).AsGrid(new Vector2(100, 50), spacing: 10);
        var cells = Enumerable.Range(0, 2).Select(_ => grid.Box()).ToList();
        var chart = Screen.Box().At(Anchor.Center).Sized(200).Add(new KeepsSides());
        var west = chart.Box().At(Anchor.Left).Sized(20);
        App.Step();
        // A distance of 40 from the left becomes one from the right, 1920 less 40.
        Assert.Equal(1880, title.RectTransform.WorldRect.Max.X, 0.01f);
        // The grid now ends at 1920, so its first cell starts at 1820 and the second a cell and a
        // gap further left, at 1710.
        Assert.Equal([1820, 1710], cells.Select(cell => cell.WorldRect.X));
        // The chart spans 860 to 1060, and its left child stays at 860 in both directions.
        Assert.Equal(860, west.WorldRect.X);

        App.Interface.ReadsFromRight = false;
        App.Step();
        Assert.Equal((40, 860), (title.RectTransform.WorldRect.X, west.WorldRect.X));
    }

    [Fact]
    public void Texts_and_icons_stay_upright_while_arrows_point_the_other_way()
    {
        var name = Screen.Label("A").Aligned(TextAlign.Left).Sized(200, 30);
        var anchor = Screen.Icon("anchor").At(Anchor.Bottom);
        var arrow = Screen.Icon("arrow_left").At(Anchor.Top);
        // A scale that the element sets itself is kept, so this icon is drawn flipped although the
        // plain one is not.
        var flipped = Screen.Icon("anchor").At(Anchor.Right, 40).With(icon => icon.Transform.LocalScale = new Vector3(-1, 1, 1));
        App.Step();
        Assert.Equal([true, true, false, false], new IElement[] { name, anchor, arrow, flipped }.Select(IsUpright));
        Assert.Equal(name.RectTransform.WorldRect.Max.X, Quads(name).Max(vertex => vertex.Position.X), 3f);
    }

    [Fact]
    public void A_window_that_was_built_alone_stays_upright_on_its_screen()
    {
        var window = Ui.Root("window");
        window.Add(new Canvas { Order = 1 });
        var name = window.Label("A").Sized(200, 30);
        window.Object.SetParent(Screen.Object);
        // Written after the window has joined the mirrored screen, so the text must stay upright
        // even with the scale set back to 1.
        window.Stretch().LocalScale = Vector3.One;
        App.Step();
        Assert.True(IsUpright(name));
    }

    [Fact]
    public void Pointer_keys_and_scrolling_go_with_what_is_seen()
    {
        var slider = Screen.Slider().At(Anchor.Top).Sized(230, 48);
        Press(slider);
        // The lower left corner lies beyond the slider's left side, which is its full end here.
        // For the same reason the right arrow lowers the value.
        MoveTo(Vector2.One);
        Lift();
        Assert.Equal(1, slider.Value);
        Tap(Key.RightArrow);
        Tap(Key.RightArrow);
        Assert.Equal(0.95f, slider.Value, 0.001f);

        var list = Screen.Scroll(Axis.Horizontal).Sized(300, 100);
        list.Content.AsRow();
        var items = Enumerable.Range(0, 9).Select(_ => list.Content.Box().Sized(100)).ToList();
        App.Step();
        list.Reveal(items[5], atOnce: true);
        App.Step();
        // Later items lie further left, so the revealed one stops at the left edge of the
        // viewport.
        Assert.InRange(items[5].WorldRect.X, list.Viewport.WorldRect.X, list.Viewport.WorldRect.X + 20);
    }

    [Fact]
    public void At_the_end_of_a_row_the_list_stays_with_the_ring()
    {
        var list = Screen.Scroll(Axis.Horizontal).Sized(300, 100);
        list.Content.AsRow();
        var cards = Enumerable.Range(0, 9).Select(_ => list.Content.Box().Sized(100).Add(new Button())).ToList();
        App.Step();
        cards[^1].Select();
        // The last card is the leftmost. Further presses find nothing there and must neither move
        // the ring nor scroll the card away.
        for (int i = 0; i < 3; i++)
            Tap(Key.LeftArrow);
        App.RunFor(1);
        Assert.Same(cards[^1], App.Interface.Focus.Selected);
        Assert.True(list.Viewport.WorldRect.Contains(Middle(cards[^1])));
    }

    [Theory]
    [InlineData("Storm")]
    [InlineData("عاصفة")]
    public void An_arrow_key_moves_the_caret_to_its_own_side(string typed)
    {
        var field = Screen.Field().Sized(300, 46);
        field.Value = typed;
        Click(field);
        field.Caret = 2;
        App.Step();
        float before = Middle(field.CaretMark).X;
        Tap(Key.LeftArrow);
        // Compares the seen position and not the index, since a step to the left lowers the index
        // in Latin text and raises it in Arabic.
        Assert.True(Middle(field.CaretMark).X < before);
    }

    [Fact]
    public void A_caret_is_where_the_letter_is_seen()
    {
        var field = Screen.Field().Sized(300, 46);
        field.Value = "Storm";
        Click(field);
        // CaretAt gives a place within the text, and TransformPoint carries it to the window,
        // including any mirroring on the way.
        var last = field.Display.RectTransform.TransformPoint(new Vector3(field.Display.CaretAt(5), 0, 0));
        var first = field.Display.RectTransform.TransformPoint(new Vector3(field.Display.CaretAt(0), 0, 0));
        Assert.True(last.X > first.X + 20);

        MoveTo(last.AsVector2() with { Y = Middle(field).Y });
        Tap(App.Input[MouseButton.Left]);
        Assert.Equal(5, field.Caret);
    }

    bool IsUpright(IElement element)
    {
        var quad = Quads(element);
        // Corners 0 and 2 are opposite. The picture is upright if its texture runs the same way
        // across as its position does.
        return quad[2].Position.X > quad[0].Position.X == quad[2].Uv0.X > quad[0].Uv0.X;
    }

    /// <summary>The corners of an element's pictures as they are drawn.</summary>
    List<UiVertex> Quads(IElement element)
    {
        App.Interface.BuildQuads();
        // The margin takes in quads that reach past the rectangle. Vertices are chosen by place
        // alone, so a neighbour this close would be included too.
        var area = element.RectTransform.WorldRect.Grown(4);
        return App.Interface.Vertices.ToArray().Where(vertex => area.Contains(vertex.Position.AsVector2())).ToList();
    }
}
