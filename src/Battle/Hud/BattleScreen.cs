using Quill.UI.Markers;
using Vantor.Interface;
using Zeph.Markers;
using Zeph.UI;

namespace Zeph.Hud;

/// <summary>Builds the panels of a battle; the <see cref="GameUIService"/> says which of them are seen.</summary>
public static class BattleScreen
{
    public static PanelSettings Build(SceneObject parent)
    {
        var root = Ui.Screen("BattleScreen", parent: parent);
        UIPanel.Build<MarkerPanel>(root).Add(new MarkerCanvas { LayerMask = MarkerLayers.InWorld });
        TimerStartMatch.Build(UIPanel.Build<StartMatchUIPanel>(root));
        return root.Add(new PanelSettings());
    }
}
