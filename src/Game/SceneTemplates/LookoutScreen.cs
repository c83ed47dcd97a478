/*
 * Puts a notice over a map that fades in while the current world has no camera target and no scene
 * switch is running, and fades out otherwise. Build lays out the widgets and hands the canvas
 * group and the port button to the new screen. OnCreated then connects the services and the
 * button, and OnFrame drives the fade and the back key.
 */
using Vantor.Entities;
using Vantor.Interface;

namespace Zeph.SceneTemplates;

/// <summary>Stands in a scene where the player has no ship: names the place, says so, and leads back to the port.</summary>
public sealed class LookoutScreen : ScreenWidget
{
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly InputService _Input = null!;
    [Dependency] readonly ToMenuSwitchContextService _ToMenu = null!;

    public required CanvasGroup Group { get; init; }
    public required Button ToPort { get; init; }

    /// <summary>
    /// With no current world the query gives null, which also differs from true, so the notice is
    /// due then too.
    /// </summary>
    bool IsDue => !_CompositionRoot.SwitchInProgress && World.Current?.Any<CameraTargetTag>() != true;

    public static LookoutScreen Build(SceneObject parent, MapLayout map, ShowCamera camera)
    {
        var screen = Ui.Screen("Lookout", parent: parent);
        var content = screen.Box("content").Stretch().Shown(false);
        camera.TurnBy(content);
        content.EdgeShade(Anchor.Top, 280);
        content.EdgeShade(Anchor.Bottom, 220);
        var title = content.Column(4, across: Align.Start).At(Anchor.TopLeft, 40, 28);
        title.Label(map.Name, TextStyle.Headline).Rimmed();
        title.Label(map.Description, TextStyle.Row, Palette.TextHi).Rimmed();

        var note = content.Panel().At(Anchor.BottomLeft, 40, 40).Sized(0, 64).AsRow(12, new Insets(24, 0));
        note.Icon("info", 24, Palette.Info);
        note.Label("", TextStyle.Row, Palette.TextMid).Says("Map/NobodyHere");
        var toPort = content.Button("", null, ButtonKind.Primary, "anchor", 64).Says("Map/ToPort")
            .WithKey("Esc").At(Anchor.BottomRight, 40, 40);
        return screen.Add(new LookoutScreen { Group = content.Add(new CanvasGroup { Alpha = 0 }), ToPort = toPort });
    }

    protected override void OnCreated()
    {
        // Must come before the next line, which reads _ToMenu; until it is injected that field is
        // null.
        Connect(ContainerHolder.Container);
        ToPort.Clicked += _ToMenu.ReturnToPort;
    }

    protected override void OnFrame()
    {
        Group.Interactable = IsDue;
        // A full fade takes Motion.Screen seconds: if that were 0.5, a frame of 0.05 s would move
        // Alpha by 0.1.
        Group.Alpha = Maths.MoveTowards(Group.Alpha, Group.Interactable ? 1 : 0, FrameSeconds / Motion.Screen);
        // Only the content is switched off, not the object that holds this widget, so OnFrame can
        // bring it back.
        Group.Object.Active = Group.Alpha > 0;
        if (_Input.Interface.Back.WasPressed)
            ToPort.Click();
    }
}
