using Vantor.Controls;
using Vantor.Entities;
using Vantor.Interface;

namespace Zeph.SceneTemplates;

/// <summary>Stands in a scene where the player has no ship: names the place, says so, and leads back to the port.</summary>
public sealed class LookoutScreen : Widget
{
    public required CanvasGroup Group { get; init; }
    public required Button ToPort { get; init; }

    bool IsDue => !CompositionRoot.Container.Require<CompositionRoot>().SwitchInProgress && World.Current?.Any<CameraTargetTag>() != true;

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
        note.Label(LocalizedString.GetValue("Map/NobodyHere"), TextStyle.Row, Palette.TextMid);
        var toPort = content.Button(LocalizedString.GetValue("Map/ToPort"), ReturnToPort, ButtonKind.Primary, "anchor", 64)
            .WithKey("Esc").At(Anchor.BottomRight, 40, 40);
        return screen.Add(new LookoutScreen { Group = content.Add(new CanvasGroup { Alpha = 0 }), ToPort = toPort });
    }

    protected override void OnFrame()
    {
        Group.Interactable = IsDue;
        Group.Alpha = Maths.MoveTowards(Group.Alpha, Group.Interactable ? 1 : 0, FrameSeconds / Motion.Screen);
        Group.Object.Active = Group.Alpha > 0;
        if (App.Input[Key.Escape].WasPressed && !Layer.UsedCancel)
            ToPort.Click();
    }

    static void ReturnToPort()
    {
        if (!CompositionRoot.Container.Require<CompositionRoot>().SwitchInProgress)
            CompositionRoot.Container.Require<ToMenuSwitchContextService>().ReturnToPort();
    }
}
