/*
 * Shows a wheel of luck with two buttons: one spins it, the other moves to the next set of
 * chances. OnCreated builds the wheel with the first set, and ShowOthers steps through _Chances
 * from there.
 */
using Vantor.Interface;
using Zeph.Hangar.Upgrades;
using Zeph.UI.UpgradeWheel;

namespace Zeph.Gallery.Interface;

[GalleryScene("wheel", "the wheel of luck, to spin and to try with other chances")]
sealed class WheelScene : GalleryScene
{
    /// <summary>
    /// Weights, not percentages, as the wheel is told to normalize them: 1, 2, 6, 1 become 10, 20,
    /// 60 and 10 %.
    /// </summary>
    static readonly float[][] _Chances = [[1, 2, 6, 1], [0, 0, 19, 1], [30, 50, 19, 1]];

    UpgradeWheelWidget _Wheel = null!;
    int _Shown;

    protected override void OnCreated()
    {
        var page = Ui.Screen("Wheel", parent: Object).Plate(Palette.Ink900).Stretch()
            .AsColumn(24, along: Align.Center, across: Align.Center);
        page.Icon("triangle", 56, Palette.Signal).Turned(180);
        _Wheel = new UpgradeWheelWidget(page, 600, 120, [.. UpgradeItemData.Wheel.Select(UpgradeDial.LookOf)]);
        _Wheel.SetProbabilities(_Chances[0], immediate: true, normalize: true);
        var buttons = page.Row(12);
        buttons.Button("Other chances", ShowOthers);
        // The number is drawn inside the handler, so each click gets a new one.
        buttons.Button("Spin", () => _Wheel.Spin(SeededRandom.Looks.NextFloat()), ButtonKind.Primary);
    }

    void ShowOthers()
    {
        // Goes 0, 1, 2 and back to 0.
        _Shown = (_Shown + 1) % _Chances.Length;
        _Wheel.Restore();
        _Wheel.SetProbabilities(_Chances[_Shown], immediate: false, normalize: true);
    }
}
