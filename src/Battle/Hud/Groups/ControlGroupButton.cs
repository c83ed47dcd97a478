using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;

namespace Zeph.Hud.Groups;

/// <summary>The button of the ship or of one squadron, with how many of its members are left.</summary>
public sealed class ControlGroupButton : IElement
{
    readonly Shape _Plate;
    readonly Icon _GroupIco;
    readonly Text _CountText;
    readonly KeyHint _NextKey;

    public ControlGroupButton(IElement parent, string action)
    {
        _Plate = parent.HudPlate(Metrics.IconButtonCorner).Sized(62).Named("group").WithKey(action).Shown(false);
        _GroupIco = _Plate.Icon("", 32);
        _CountText = _Plate.Label("", TextStyle.Figure(14), Color.White).At(Anchor.Bottom, 0, 8);
        _NextKey = _Plate.KeyCap("", onGamepad: BattleActions.NextGroup).At(Anchor.Bottom, 0, -3, pivot: Anchor.Center).Shown(false);
        Button = _Plate.AsHudButton().ClickedBy(action);
    }

    public RectTransform RectTransform => _Plate.RectTransform;
    public Button Button { get; }

    /// <summary>The id of its ship or squadron; null while the button is free.</summary>
    public uint? GroupId { get; set; }

    /// <summary>The group that it has, or had before it became free.</summary>
    public uint? LastGroupId { get; set; }
    public bool IsOn { get; private set; }

    public void Initialize(uint groupId, string icon, bool isSquadron)
    {
        GroupId = LastGroupId = groupId;
        _GroupIco.Sized(isSquadron ? 27 : 32).At(Anchor.Center, 0, isSquadron ? 12 : 0).IconName = icon;
        _CountText.Shown(isSquadron);
        SetOn(false);
    }

    public void SetOn(bool on)
    {
        IsOn = on;
        _Plate.Bordered(on ? Palette.Signal : HudKit.White(0.26f), on ? 2.5f : 1.5f).Color = on ? HudKit.ChosenInk : HudKit.Ink;
        _GroupIco.Color = on ? Palette.Signal : Color.White;
    }

    /// <param name="isNext">Whether a gamepad's one button for all groups leads to this one.</param>
    public void SetNext(bool isNext) => _NextKey.Shown(isNext);

    public void UpdateStatus(int alive, int whole) => _CountText.Write($"{alive}/{whole}");
}
