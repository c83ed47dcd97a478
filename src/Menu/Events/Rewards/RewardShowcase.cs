using Quill.Toolbox;
using TamberLib.Fleet.Inventory;
using Zeph.Cards;
using Zeph.Profile.Inventory;

namespace Zeph.Events;

/// <summary>One reward, large, in its own light, with its name below.</summary>
public sealed class RewardShowcase : ScreenWidget
{
    const float LightDiameter = 1250, EntranceSeconds = 0.7f, CountSeconds = 0.9f, SwaySeconds = 4.5f, SwayUnits = 7;

    /// <summary>Keeps a long ship clear of the edge of the screen and of the details.</summary>
    const float SideMargin = 80;

    [Dependency] readonly UIIconsProviderService _Icons = null!;
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;

    readonly Sunburst _Rays;
    readonly Shape _Glow, _RarityChip;
    readonly Ring _Wave;
    readonly RectTransform _Mount;
    readonly CanvasGroup _Caption;
    readonly Text _Name, _Count, _Rarity;
    ItemPicture? _Picture;
    int _Amount;

    public RewardShowcase(IElement parent)
    {
        parent.Column(8, across: Align.Stretch).Named("showcase").Add(this);
        var stage = this.Box("stage").Grow();
        _Rays = stage.Box("rays").Sized(LightDiameter).Add(new Sunburst());
        _Glow = stage.Plate(Color.Clear).Sized(900, 700).With(glow => glow.Blend = Blend.Glow);
        _Wave = stage.Ring(LightDiameter, 10, Color.Clear);
        _Mount = stage.Box("mount").Stretch(new Insets(SideMargin, 0));

        _Caption = this.Row(16, along: Align.Center).Sized(0, 60).Add(new CanvasGroup());
        _Name = _Caption.Label("", new TextStyle(44, FontWeight.Bold)).Rimmed();
        _Count = _Caption.Label("", TextStyle.Figure(44)).Rimmed();
        _RarityChip = _Caption.Plate(Color.Clear, Contour.Raked(Metrics.RakedCorner))
            .Sized(0, 36).AsRow(padding: new Insets(18, 0));
        _Rarity = _RarityChip.Label("", TextStyle.Row, Palette.Ink900);
    }

    /// <summary>Seconds after which the reward only sways.</summary>
    public static float SettledAfter => CountSeconds;

    public bool AwaitsPicture => _Picture?.IsAwaited == true;

    public void Show(string templateId, int count)
    {
        _Picture ??= _Icons.Picture(_Mount).Stretch();

        // The player already owns the ship, so she is shown with what came with her.
        _Picture.Show(Heaps.Of(templateId, count), _ShipSlotsEquipmentService.TemplatesAboard(templateId));
        _Name.Value = _ItemCardViewService.Names.GetItemName(templateId);
        _Amount = count;
        _Count.Shown(count > 1);

        var light = _ItemCardViewService.TintOf(templateId);
        var rarity = GameIcons.OfGoods(templateId) is null ? _InventoryService.ZephInventoryDefsDict[templateId].Rarity : Rarity.None;
        _Rays.Color = light.WithAlpha(0.5f);
        _Glow.Color = light.WithAlpha(0.45f);
        _Wave.Color = _Count.Color = light;
        _RarityChip.Shown(rarity != Rarity.None).Color = light;
        if (rarity != Rarity.None)
            _Rarity.Says("Rarity/" + rarity);
    }

    /// <summary>Shows the animation as it is this many seconds after its start.</summary>
    public void Play(float seconds)
    {
        float arrived = Motion.EaseOut(seconds / EntranceSeconds);
        float overshoot = 0.12f * MathF.Sin(MathF.PI * Maths.Clamp01(seconds / EntranceSeconds));
        _Mount.LocalScale = new Vector3(arrived + overshoot);
        _Mount.AnchoredPosition = new Vector2(0, SwayUnits * MathF.Sin(MathF.Tau * seconds / SwaySeconds));

        _Rays.Seconds = seconds;
        _Rays.Transform.LocalScale = _Glow.Transform.LocalScale = new Vector3(float.Lerp(0.2f, 1, arrived));
        _Wave.Shown(arrived < 1).Sized(LightDiameter * arrived).Color = _Wave.Color.WithAlpha(1 - arrived);

        _Caption.Alpha = arrived;
        _Count.Value = "×" + ((int)Math.Round((double)_Amount * Motion.EaseOut(seconds / CountSeconds))).ToSpacedString();
    }
}
