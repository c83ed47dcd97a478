/*
 * Wraps a list of tasks in a queue that shows its own progress on a cover over the screen. Showing
 * puts small display tasks around the real ones: the first resets the cover, and others start and
 * tick off a line per task. Success is ended from outside with Hide; a failure is ended with
 * ShowFailure, which leaves the cover up and offers a button. The next queue to run clears the
 * lines and that button.
 */
using Quill.Hosting;
using Quill.Tasks;
using Quill.Toolbox;
using Vantor.Controls;
using Vantor.Interface;

namespace Zeph.Gallery.Framework;

/// <summary>Covers the scene while a list of tasks runs, and ticks them off by name.</summary>
sealed class LoadingPicture
{
    /// <summary>The tasks themselves take no time, so each is followed by a pause for reading its name.</summary>
    const float ReadingSeconds = 0.3f;

    readonly Shape _Cover;
    readonly Text _Title;
    readonly Bar _Progress;
    readonly RectTransform _List;
    readonly RectTransform _Failure;
    /// <summary>
    /// Keyed by the task object itself, so a failure callback can find the line of the task that
    /// threw.
    /// </summary>
    readonly Dictionary<Task, Line> _Lines = [];
    /// <summary>
    /// Set by ShowFailure and cleared by the next Show. While it is set, IsBusy is false although
    /// the cover is up, which lets another switch begin.
    /// </summary>
    Button? _WayOn;

    public LoadingPicture(Canvas screen)
    {
        _Cover = screen.Plate(Palette.Ink800).BlendedTo(Palette.Abyss).Stretch().CatchingPointer();
        var middle = _Cover.Column(24).At(Anchor.Top, 0, 230).Sized(560, 0);
        middle.Row().Icon("anchor", 64, Palette.Signal);
        _Title = middle.Label("", TextStyle.Headline);
        _Progress = middle.Bar(Palette.Info);
        _List = middle.Column(4);
        _Failure = middle.Column(24, across: Align.End);
        screen.App.Frame += () =>
        {
            if (screen.App.Input[Key.Enter].WasPressed)
                _WayOn?.Click();
        };
    }

    /// <summary>Whether tasks are running, in which case no other switch may begin.</summary>
    public bool IsBusy => _Cover.Object.Active && _WayOn is null;

    /// <summary>A queue that runs the tasks and shows them here.</summary>
    public TaskQueue Showing(string title, params Task[] tasks)
    {
        // Resetting is a task of its own, so the cover changes when the queue runs and not when it
        // is built.
        TaskQueue queue = [new CustomTask(() => Show(title, tasks))];
        // A task becomes four entries: begin, the task, the pause, end. If it throws, its end is
        // not reached, and ShowFailure closes the line instead.
        foreach (var (index, task) in tasks.Index())
        {
            queue.Add(new CustomTask(() => _Lines[task].Begin()));
            queue.Add(task);
            queue.Add(new DelayTask(ReadingSeconds));
            queue.Add(new CustomTask(() =>
            {
                _Lines[task].End("check", Palette.Good);
                // The 1f forces a float division: with four tasks the bar goes 0.25, 0.5, 0.75, 1.
                _Progress.Value = (index + 1f) / tasks.Length;
            }));
        }

        return queue;
    }

    public void ShowFailure(Task task, Exception exception, string wayOn, Action takeIt)
    {
        // Start-up also runs tasks outside of Showing; such a task has no line, and only the
        // notice appears.
        _Lines.GetValueOrDefault(task)?.End("close", Palette.Bad);
        _Progress.Filling.Color = Palette.Bad;
        var notice = _Failure.Plate(Palette.Bad.WithAlpha(0.16f), Metrics.ButtonCorner).Bordered(Palette.Bad).Sized(560, 0).AsRow(16, 16);
        notice.Icon("warning", 28, Palette.Bad);
        var words = notice.Column(4).Grow();
        words.Label("").Shortened().Literal = $"{task} failed";
        words.Paragraph("", color: Palette.BadText).Literal = exception.Message;
        _WayOn = _Failure.Button(wayOn, takeIt, ButtonKind.Primary).WithKey("Enter");
    }

    public void Hide() => _Cover.Shown(false);

    void Show(string title, Task[] tasks)
    {
        _Cover.Shown(true);
        // The old lines have to go at once, because new ones are added to the same column below.
        _List.ClearChildren(immediate: true);
        _Failure.ClearChildren();
        _Lines.Clear();
        _Title.Value = title;
        _Progress.Value = 0;
        _Progress.Filling.Color = Palette.Info;
        _WayOn = null;
        _Progress.Snap();
        foreach (var task in tasks)
            _Lines[task] = new Line(_List, task);
    }

    sealed class Line
    {
        readonly Icon _Mark;
        readonly Spinner _Spinner;
        readonly Text _Name;

        public Line(RectTransform list, Task task)
        {
            var row = list.Row(12).Sized(0, 36);
            _Mark = row.Icon("more", 20, Palette.TextLow);
            _Spinner = row.Spinner(20).Shown(false);
            _Name = row.Label("", color: Palette.TextLow).Shortened().Grow();
            _Name.Literal = task.ToString();
        }

        public void Begin()
        {
            _Mark.Shown(false);
            _Spinner.Shown(true);
            _Name.Color = Palette.TextHi;
        }

        public void End(string icon, Color color)
        {
            _Spinner.Shown(false);
            _Mark.Shown(true);
            _Mark.IconName = icon;
            _Mark.Color = color;
            _Name.Color = Palette.TextMid;
        }
    }
}
