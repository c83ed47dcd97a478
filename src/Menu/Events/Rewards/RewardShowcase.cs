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
    [Dependency] readonly ItemCardViewService _Cards = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ShipSlotsEquipmentService _Equipment = null!;

    Sunburst _Rays = null!;
    Shape _Glow = null!, _RarityChip = null!;
    Ring _Wave = null!;
    RectTransform _Mount = null!;
    ItemPicture? _Picture;
    CanvasGroup _Caption = null!;
    Text _Name = null!, _Count = null!, _Rarity = null!;
    int _Amount;

    /// <summary>Seconds after which it only sways.</summary>
    public static float SettledAfter => CountSeconds;

    public bool AwaitsPicture => _Picture?.IsAwaited == true;

    public static RewardShowcase Build(IElement parent)
    {
        var self = parent.Column(8, across: Align.Stretch).Named("showcase").Add(new RewardShowcase());
        var stage = self.Box("stage").Grow();
        self._Rays = stage.Box("rays").Sized(LightDiameter).Add(new Sunburst());
        self._Glow = stage.Plate(Color.Clear).Sized(900, 700).With(glow => glow.Blend = Blend.Glow);
        self._Wave = stage.Ring(LightDiameter, 10, Color.Clear);
        self._Mount = stage.Box("mount").Stretch(new Insets(SideMargin, 0));

        self._Caption = self.Row(16, along: Align.Center).Sized(0, 60).Add(new CanvasGroup());
        self._Name = self._Caption.Label("", new TextStyle(44, FontWeight.Bold)).Rimmed();
        self._Count = self._Caption.Label("", TextStyle.Figure(44)).Rimmed();
        self._RarityChip = self._Caption.Plate(Color.Clear, Contour.Raked(Metrics.RakedCorner))
            .Sized(0, 36).AsRow(padding: new Insets(18, 0));
        self._Rarity = self._RarityChip.Label("", TextStyle.Row, Palette.Ink900);
        return self;
    }

    public void Show(string templateId, int count)
    {
        _Picture ??= _Icons.Picture(_Mount).Stretch();

        // The player already owns the ship, so she is shown with what came with her.
        _Picture.Show(Heaps.Of(templateId, count), _Equipment.TemplatesAboard(templateId));
        _Name.Value = _Cards.Names.GetItemName(templateId);
        _Amount = count;
        _Count.Shown(count > 1);

        var light = _Cards.TintOf(templateId);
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
