/*
 * Wraps a small health bar as a clickable entry for one allied ship, keeping the player and the
 * entity by which its owner finds the entry and updates the bar.
 */
using Zeph.Hud.Hull;
using Zeph.Hud.Widgets;
using Zeph.UI;

namespace Zeph.Hud.Observing;

/// <summary>An ally's ship in the observer's list.</summary>
public sealed class StatusShipButton : IElement
{
    const float NotActiveAlpha = 0.6f;

    readonly CanvasGroup _CanvasGroup;

    public StatusShipButton(IElement list, in SpawnSignal ship, string nickname)
    {
        Player = ship.ShortPlayerId;
        Ship = ship.Entity;
        // Must come before the canvas group and the button are added to this element, because
        // RectTransform is taken from the health bar.
        Healthbar = new HealthbarWidget(list, 360, isSmall: true);
        Healthbar.Initialize(GameIcons.OfItem(ship.ItemId));
        Healthbar.Name.Literal = nickname;
        _CanvasGroup = this.Add(new CanvasGroup());
        Button = this.AsHudButton();
        SetSelect(false);
    }

    public RectTransform RectTransform => Healthbar.RectTransform;
    public HealthbarWidget Healthbar { get; }
    public Button Button { get; }
    public byte Player { get; }
    public Entity Ship { get; }

    /// <summary>
    /// Needs the canvas group and the health bar, so the constructor calls it last.
    /// </summary>
    public void SetSelect(bool selected)
    {
        _CanvasGroup.Alpha = selected ? 1 : NotActiveAlpha;
        Healthbar.Plate.Bordered(selected ? Palette.Signal : HudKit.White(0.16f), selected ? 2.5f : 1.5f);
    }
}
