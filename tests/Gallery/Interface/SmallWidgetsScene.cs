/*
 * Puts small interface parts on a grid of cards, each fed just enough to be seen working.
 * OnCreated makes the grid first, because the Show methods take their cards from _Grid. Some parts
 * then run by themselves, such as the typewriter's coroutine and the blinking lamp, while the
 * press counter waits for clicks.
 */
using System.Collections;
using Quill.UI.Helpers;
using Quill.UI.Interpolators;
using TamberLib.UI.Library;
using TamberLib.UI.Texts;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.Profile.Tutorials;
using Zeph.UI;
using Zeph.UI.Animations;
using Zeph.UI.Helpers;
using Zeph.UI.Texts;

namespace Zeph.Gallery.Interface;

[GalleryScene("small-widgets", "typewriter, ticker, gestures, rank badges and the other small parts of screens")]
sealed class SmallWidgetsScene : GalleryScene
{
    RectTransform _Grid = null!;

    protected override void OnCreated()
    {
        var screen = Ui.Screen("Small widgets", parent: Object);
        _Grid = screen.SampleGrid();
        ShowTexts(screen);
        ShowGestures();
        ShowLooks();
        ShowDialog();

        var ranks = _Grid.Sample("Ranks").Box().AsGrid(new Vector2(60), spacing: 8);
        // Odd levels only, from 1 to 47, which makes 24 badges.
        for (int level = 1; level <= 48; level += 2)
            new ProfileRankView(ranks, 60).SetLevel(level);

        var circles = _Grid.Sample("Sector and ring").Row(24);
        circles.Box().Sized(160).Add(new UICircle { FillPercent = 25, Color = Palette.Info });
        // With Fill off it is drawn as a ring of the given thickness; the circle before it is a
        // filled quarter.
        circles.Box().Sized(160).Add(new UICircle { FillPercent = 70, Fill = false, Thikness = 16, Color = Palette.Signal });

        var box = new GenericMessageBoxView(_Grid.Sample("Message box").Box().Grow());
        box.Transform.LocalScale = new Vector3(0.68f);
        box.UpdateView(new() { Caption = "Maintenance", Description = "Back in an hour.", Icon = "warning", ButtonALabel = "Quit" }, "42");
    }

    /// <summary>
    /// A coroutine without an end: it prints the same text afresh every ten seconds. The wait is
    /// what hands control back; without it the loop would never leave the first frame.
    /// </summary>
    static IEnumerator PrintForEver(PrintTextView view)
    {
        while (true)
        {
            view.PrintText("Your new <color=signal><b>torpedo</b></color> is on board. Put it in a free slot, then put to sea.");
            yield return Wait.Seconds(10);
        }
    }

    void ShowTexts(Canvas screen)
    {
        var card = _Grid.Sample("Typewriter, ticker and a text on another canvas");
        // The paragraph starts empty, as the coroutine supplies its text.
        Start(PrintForEver(card.Paragraph("", new TextStyle(24), Palette.TextHi).Add(new PrintTextView())));
        // The mask clips the line to a box 300 wide, so the text can run through it without
        // showing outside.
        card.Box().Sized(300, 36).Add(new Mask()).Label("A line that is far too long for the room it has", new TextStyle(24))
            .Add(new RunningTextComponent());
        var original = card.Label("Drawn above everything", new TextStyle(24));
        original.Add(new TextClone { Text = original, TextCanvas = screen.RectTransform });
    }

    void ShowGestures()
    {
        var row = _Grid.Sample("Gestures").Row(along: Align.Center).Grow();
        Gesture(Constants.Gestures.HandClickHint);
        // The helper returns the common type, but only the moving hand takes a target. The cast
        // throws if that template holds another kind of hint.
        Gesture(Constants.Gestures.CircleClickHint);
        ((MovingHandHint)Gesture(GestureTemplates.MovingHand)).UpdateTarget(new Vector2(0.4f, 0.5f));

        // Makes one hint from its template, in a box of its own within the row.
        GestureHint Gesture(string name) =>
            Templates.Get(GestureTemplates.Folder + name).Instantiate<GestureHint>(row.Box().Sized(180).Object);
    }

    void ShowDialog()
    {
        var avatars = new DialogAvatarConfig { AvatarData = [new("Escort", "Tutorial/AlliedShip", "frigate")] };
        var widget = new DialogWidget(_Grid.Sample("A dialog"), avatars);
        // One statement repeated 99 times, so the dialog does not soon run out. Its speaker,
        // Escort, has the same name as the only avatar in the list above.
        var statements = Enumerable.Repeat(new DialogStatement("Escort", TextHintConfig.Folder + "MeetAllyStep/1"), 99);
        widget.Add(new DialogManager { Widget = widget }).StartDialog(new DialogConfig { DialogData = [.. statements] });
    }

    void ShowLooks()
    {
        var row = _Grid.Sample("Blinking, a flash on each click, a swelling press").Row(32).Grow();
        var lamp = row.Disc(Palette.Warn, 64);
        var blinking = BlinkingHandler.AddTo(lamp, secondsEachWay: 0.5f);
        // The colour change sits on the lamp and is also handed to the blinking handler, which is
        // started only after that.
        blinking.Add(lamp.Add(new UIGraphicColorInterpolator { StartColor = Palette.Ink600, FinishColor = Palette.Warn }));
        blinking.Play();

        var plate = row.Plate(Palette.Ink700, Metrics.ButtonCorner).Sized(160, 64);
        // A pale plate stretched over the button, whose canvas group is given to the click
        // animation.
        var shine = plate.Plate(Palette.Line.WithAlpha(0.3f), Metrics.ButtonCorner).Stretch().Add(new CanvasGroup());
        plate.Label("Press");
        plate.Add(new AnimateButtonClick { CanvasGroup = shine });
        var flash = FlashFXText.Build(row, TextStyle.Headline, seconds: 0.7f);
        flash.SetupColor(Palette.Info, Palette.Signal);
        flash.Text.Value = "0";
        int presses = 0;
        // The count goes up before it is shown, so the first click turns the 0 into 1.
        plate.Add(new Button()).Clicked += () => flash.Refresh($"{++presses}", animate: true);

        new TutorialSkipWidget(_Grid.Sample("The way out of a lesson")).ChangeState(opened: true);
    }
}
