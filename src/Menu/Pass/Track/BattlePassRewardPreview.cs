/*
 * Presents the reward chosen on the track, with facts on the left and a floating picture on the
 * right. Show remembers the reward, fills both sides and restarts the entrance; Refresh renews
 * just the facts, so the picture does not jump. OnFrame derives fade, slide and sway from the time
 * since the last Show. Until a reward has been shown, Refresh does nothing.
 */
using TamberLib.Progress.BattlePass;
using TamberLib.Tables;
using Zeph.Cards.Info;
using Zeph.Events;
using Zeph.Events.Roulettes;
using Zeph.Pass.Parts;
using Zeph.Profile.Inventory;

namespace Zeph.Pass.Track;

/// <summary>The chosen reward on show: what it is on the left, and its picture, large and in the season's light, on the right.</summary>
public sealed class BattlePassRewardPreview : PassWidget
{
    const float InfoWidth = 520, SmallPicture = 400;
    const float SwayUnits = 6, SwaySeconds = 6, EntranceTravel = 60;

    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly BattlePassPreviewConfigs _Seasons = null!;
    [Dependency] readonly DropRouletteService _Roulettes = null!;
    [Dependency] readonly UIIconsProviderService _Icons = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;

    readonly Text _Caption, _PaidOut;
    readonly Shape _Light;
    /// <summary>
    /// Fade and movement act on this box around the picture, so they do not disturb the position
    /// and size that Show gives the picture itself.
    /// </summary>
    readonly CanvasGroup _Float;
    readonly ItemInfoWidget _Info;
    BattlePassRewardDef? _Shown;
    float _Seconds;

    public BattlePassRewardPreview(IElement parent) : base(parent)
    {
        var stage = this.Box("stage").Stretch(new Insets(InfoWidth + 40, 0, 0, 0));
        _Light = stage.Glow().At(Anchor.Center).Sized(1000, 760);
        _Float = stage.Box("float").Stretch().Add(new CanvasGroup());
        Picture = _Icons.Picture(_Float);

        var facts = this.Column(10).Along(Anchor.Left, InfoWidth);
        _Caption = facts.Label("", TextStyle.Row);
        _PaidOut = facts.Paragraph("").Shown(false);
        _Info = facts.ItemInfo(ItemInfoWidgetShowConfig.Reward).Grow();
        // Goes through Show and not Refresh, so the caption is written again too; the entrance
        // also plays again.
        FollowLanguage(() =>
        {
            if (_Shown is not null)
                Show(_Shown);
        });
    }

    public ItemPicture Picture { get; }

    public void Show(BattlePassRewardDef reward)
    {
        _Shown = reward;
        _Caption.Says("Pass/RewardOfLevel/" + reward.Type, reward.Level).Color = PassKit.ColorOf(reward.Type);
        Refresh();
        _Light.Color = _Seasons.OfMonth(_Pass.CurrentSeasonMonth).SecondColor.WithAlpha(0.6f);

        // The normal roulette key is pictured under the name the roulette service gives, not under
        // its own item id.
        bool isSeasonalKey = reward.ItemId == CurrencyConstants.NormalRouletteKeyId;
        Picture.Show(isSeasonalKey ? _Roulettes.GetStandartCurrencyItemTypeNameKey() : reward.ItemId);
        // Items that pass this check fill the stage and reach 20 units beyond it at top and
        // bottom; the others get a centred square of 400.
        if (_ShipService.CheckCompatability(reward.ItemId))
            Picture.Stretch(new Insets(0, -20));
        else
            Picture.At(Anchor.Center).Sized(SmallPicture);
        // Sends the clock back to the start, so OnFrame plays the entrance for the new picture.
        _Seconds = 0;
    }

    /// <summary>The player may have changed the units of measurement since it was last shown.</summary>
    public override void Refresh()
    {
        if (_Shown is null)
            return;

        _Info.SetupByModel(_Shown.ItemId, _Shown.Count);
        // Once the reward is collected, a note on what it would be paid out as no longer applies.
        if (_Pass.RewardCollected(_Shown.Id))
            _PaidOut.Shown(false);
        else
            _PaidOut.SaysIfPaidOut(_Shown.ItemId, _Shown.Count, _InventoryService, _TextIcons);
    }

    protected override void OnFrame()
    {
        _Seconds += FrameSeconds;
        _Float.Alpha = Motion.EaseOut(_Seconds / Motion.Reward);
        // One full sway takes 6 seconds: 6 units off the middle at 1.5 seconds, back in the middle
        // at 3, and 6 units to the other side at 4.5.
        float sway = SwayUnits * MathF.Sin(MathF.Tau * _Seconds / SwaySeconds);
        // The slide is tied to the fade: at an alpha of 0.5 the picture is 30 units off to the
        // side, and at 1 it has arrived.
        _Float.RectTransform.AnchoredPosition = new Vector2(EntranceTravel * (1 - _Float.Alpha), sway);
    }
}
