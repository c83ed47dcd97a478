using Vantor.Interface;
using Zeph.Hangar.Upgrades;
using Zeph.UI.UpgradeWheel;

namespace Zeph.Gallery.Interface;

[GalleryScene("wheel", "the wheel of luck, to spin and to give other chances")]
sealed class WheelScene : GalleryScene
{
    protected override void OnCreated()
    {
        var page = Ui.Screen("Wheel", parent: Object).Plate(Palette.Ink900).Stretch()
            .AsColumn(24, along: Align.Center, across: Align.Center);
        page.Icon("triangle", 56, Palette.Signal).Turned(180);
        var input = UpgradeWheelWidget.Build(page, 600, 120, [.. UpgradeItemData.Wheel.Select(UpgradeDial.LookOf)])
            .Add(new TEMPUpgradeWheelWidgetInput { Probabilities = [[1, 2, 6, 1], [0, 0, 19, 1], [30, 50, 19, 1]] });
        var buttons = page.Row(12);
        buttons.Button("Other chances", input.ApplyNextInput);
        buttons.Button("Spin", input.Spin, ButtonKind.Primary);
    }
}
