/*
 * Tests text effects, a slider animation, canvas group fades and a scrolling list that reuses its
 * widgets. The timed tests run the app up to a moment between two expected events and then look at
 * the state. The list test needs no frames: it moves the view and compares the widgets held before
 * and after. Its nested classes supply numbered data, a widget that checks its own data, and a
 * pool.
 */
using Quill.UI.Animations;
using Quill.UI.FastScroll;
using Vantor.Interface;
using Zeph.UI.Animations;
using Zeph.UI.Texts;

namespace Zeph.Tests.UI;

public sealed class SmallWidgetTests : IDisposable
{
    App App { get; } = new();
    Canvas Screen => field ??= Ui.Screen("Screen");

    public void Dispose() => App.Dispose();

    [Fact]
    public void A_typewriter_counts_letters_without_tags_and_completes_once_when_skipped()
    {
        var text = Screen.Label("");
        var view = text.Add(new PrintTextView { PrintDelay = 0.5f });
        int completions = 0;
        view.OnComplete += _ => completions++;

        view.PrintText("a<b>bc</b>d", onComplete: () => completions += 10);
        // At 0.5 seconds a letter, the first appears at once and others at 0.5 and 1.0, so three
        // are visible after 1.2. Counting the tags as letters would give the same number here but
        // a different text.
        App.RunFor(1.2);
        Assert.Equal(3, text.VisibleLetters);
        view.Skip();
        view.Skip();
        App.RunFor(2);

        // The event adds 1 and the callback 10, so 11 means that each ran once, in spite of the
        // second Skip and the time that followed.
        Assert.Equal((11, int.MaxValue), (completions, text.VisibleLetters));
    }

    [Theory]
    [InlineData("Short", false)]
    [InlineData("A line that is far too long for its room", true)]
    public void Only_a_line_that_does_not_fit_scrolls_and_the_next_one_starts_at_rest(string line, bool runs)
    {
        var text = Screen.Box().Sized(100, 30).Label(line);
        text.Add(new RunningTextComponent());
        App.RunFor(1.5);
        Assert.Equal(runs, text.RectTransform.AnchoredPosition.X < 0);

        text.Literal = "New";
        // A new text must bring the label back to 0 even when the old one was in the middle of
        // scrolling.
        App.Step(2);
        Assert.Equal(0, text.RectTransform.AnchoredPosition.X);
    }

    [Theory]
    [InlineData(0.2f, 1)]
    [InlineData(0.2f, 0.5f)]
    [InlineData(1, 0)]
    public void A_slider_animation_ends_exactly_on_its_target(float from, float target)
    {
        var slider = Screen.Slider(from);
        var routine = slider.Start(SliderAnimation.AnimateRoutine(slider, target, speed: 4));
        Assert.True(App.RunUntil(() => !routine.IsPending, 2));
        // Compared without a tolerance: the last step has to set the target itself, whether the
        // slider moves up, down or to an end of its range.
        Assert.Equal(target, slider.Value);
    }

    [Fact]
    public void A_group_is_switched_on_to_fade_in_and_off_when_it_has_faded_out()
    {
        var group = Screen.Box().Shown(false).Add(new CanvasGroup());
        Screen.Start(UIAnimationTools.ActivateCanvasGroup(group, activate: true));
        // No frame has run yet, so the routine must switch the object on and clear its alpha as
        // soon as it is started.
        Assert.Equal((true, 0), (group.Object.Active, group.Alpha));
        App.RunFor(0.3);
        Assert.Equal(1, group.Alpha);

        Screen.Start(UIAnimationTools.ActivateCanvasGroup(group, activate: false));
        App.RunFor(0.3);
        Assert.False(group.Object.Active);
    }

    [Fact]
    public void A_fast_list_holds_widgets_only_for_what_is_in_sight()
    {
        var view = Screen.Scroll(Axis.Horizontal).Sized(500, 140);
        var list = view.Add(new Numbers { Spacing = 20, Padding = 10 });
        list.Initialize(new Blanks(Screen));
        var before = list.WidgetList.ToHashSet();
        view.Offset = new Vector2(250, 0);

        // Widgets of 100 with gaps of 20 repeat every 120, so an offset of 250 has passed items 0
        // and 1. Six widgets, for items 2 to 7, cover the 500 in view.
        Assert.Equal(Enumerable.Range(2, 6), list.WidgetList.Select(widget => widget.LayoutIndex).Order());
        // The same objects as before the scroll: widgets that left the view were filled again
        // instead of new ones being made.
        Assert.True(before.SetEquals(list.WidgetList));
        // The pool makes them 100 high; the list stretches them to 140 less a padding of 10 on
        // either side.
        Assert.All(list.WidgetList, widget => Assert.Equal(new Vector2(100, 120), widget.RectTransform.Size));
    }

    sealed class Numbers : FastScrollHorizontalLayout
    {
        /// <summary>
        /// Each number equals its index, which lets Blank compare its data with its place.
        /// </summary>
        protected override void InitializeData() => DataList = [.. Enumerable.Range(0, 1000)];
    }

    sealed class Blank : FastScrollLayoutWidgetBase
    {
        /// <summary>
        /// Holds only if the list sets LayoutIndex before it calls Setup, also when a widget is
        /// reused.
        /// </summary>
        public override void Setup(object? data) => Assert.Equal(LayoutIndex, data);
    }

    sealed class Blanks(IElement parent) : IFastScrollLayoutWidgetPool
    {
        readonly Stack<IFastScrollLayoutWidget> _Free = [];

        public void Push(IFastScrollLayoutWidget widget) => _Free.Push(widget);

        /// <summary>
        /// Takes the widget returned last and builds one only when none is free. The data plays no
        /// part, as all widgets here are alike.
        /// </summary>
        public IFastScrollLayoutWidget Pop(object? data) => _Free.TryPop(out var free) ? free : GetSource();

        public IFastScrollLayoutWidget GetSource() => parent.Box().Sized(100).Add(new Blank());
    }
}
