/*
 * Builds the port's interface on two canvases, with the backdrop on one and all panels on the
 * other, at order 1. The panel classes come from the screens' own lists, so a panel is built once
 * a listed screen names it.
 */
using Quill.UI.Interpolators;

namespace Zeph.Shell;

/// <summary>The root of the port's interface: a panel of every class that a screen names, over a shared backdrop.</summary>
public sealed class MenuScreens : Widget, ISceneSetting
{
    readonly UIInterpolatorDriver _Backdrop;

    public MenuScreens(SceneObject parent)
    {
        var behind = Ui.Screen("PortBackdrop", parent: parent);
        behind.EdgeShade(Anchor.Top, 220, 0.7f);
        behind.EdgeShade(Anchor.Bottom, 260, 0.9f);
        var cover = behind.Plate(Palette.Ink850.WithAlpha(0.9f)).BlendedTo(Palette.Abyss.WithAlpha(0.96f)).Stretch().CatchingPointer();

        var canvas = Ui.Screen("Port", order: 1, parent);
        canvas.Add(this);
        canvas.MaxWidth = Metrics.MaxCanvasWidth;
        // Many screens name the same panel, such as HeaderPanel, and Distinct makes them share one
        // instance.
        foreach (var panel in MenuUIService.NewStates().SelectMany(state => state.Panels).Distinct())
            UIPanel.Build(canvas, panel);
        canvas.Add(new PanelSettings());
        _Backdrop = UIFade.AddTo(cover, Motion.Screen);
    }

    public void CoverHarbour(bool covered)
    {
        _Backdrop.Steer(covered);
        // Pointer blocking is set at once, without waiting for the backdrop's fade.
        _Backdrop.Object.Get<CanvasGroup>()!.BlocksPointer = covered;
    }
}
