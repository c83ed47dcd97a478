using Quill.Localization;
using Vantor.Drawing;
using Zeph.Crosshairs.Kinds;
using Zeph.Hud.Weapons;
using Zeph.Hud.Widgets;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Localization;
using Zeph.Toolbox;
using Zeph.UI;
using Zeph.Weapons;

namespace Zeph.Crosshairs;

/// <summary>Gives the battle's services access to the crosshair.</summary>
public sealed class CrosshairPanelSettings : Widget, ISceneSetting
{
    public CrosshairPanelSettings(IElement panel)
    {
        panel.Add(this);
        MainCrosshairWidget = new MainCrosshairWidget(panel);
    }

    public MainCrosshairWidget MainCrosshairWidget { get; }
}

/// <summary>
/// The crosshair of the chosen weapon in the middle of the screen. To its left are the range and why the weapon can or cannot fire, to its
/// right the rounds and the progress of reloading or locking on. For a weapon that is not aimed only the name is shown.
/// </summary>
public sealed class MainCrosshairWidget : Widget
{
    const string Endless = "∞";
    const float ArcDiameter = 221, ArcSweep = 46.8f, LeftArcFrom = 201.6f, RightArcFrom = 158.4f;
    const float ColumnX = 112, ColumnTop = -58;

    /// <summary>Below whatever a telescope shows in the sight, and above the signs of fire and flooding.</summary>
    const float WeaponNameY = -295;

    readonly RectTransform _Sight;
    readonly Dictionary<CrosshairType, Crosshair> _Crosshairs;
    readonly Ring _RangeArc, _MagazineArc;
    readonly Text _DistanceText, _StatusText, _AmmunitionText, _SecondsText;
    readonly CrosshairHitMarker _HitMarker;
    readonly TextBlock _WeaponLabel;
    Crosshair? _Current;
    (float Figure, bool InMiles, string Locale) _ShownDistance = (-1, false, "");

    public MainCrosshairWidget(IElement parent)
    {
        parent.Box("crosshair").Stretch().Add(this);
        _Sight = this.Box("sight").Stretch();
        _Crosshairs = Crosshair.BuildAll(_Sight);
        _RangeArc = Arc(LeftArcFrom, ArcSweep);
        _MagazineArc = Arc(RightArcFrom, -ArcSweep);
        const float Edge = ColumnX - HudKit.GroundCorner;
        var left = _Sight.SeaGround(Align.End).At(Anchor.Center, -Edge, ColumnTop, Anchor.TopRight);
        _DistanceText = left.SeaLabel("", TextStyle.Figure(28));
        _StatusText = left.SeaLabel("", TextStyle.PanelTitle);
        var right = _Sight.SeaGround(Align.Start).At(Anchor.Center, Edge, ColumnTop, Anchor.TopLeft);
        _AmmunitionText = right.SeaLabel("", TextStyle.Figure(28));
        _SecondsText = right.SeaLabel("", TextStyle.Figure(20));
        Figures = [left.RectTransform, right.RectTransform];
        _HitMarker = new CrosshairHitMarker(this);
        _WeaponLabel = new TextBlock(this).At(Anchor.Center, 0, WeaponNameY);
        Hide();
    }

    /// <summary>The parts beside the sight that must stay readable.</summary>
    public RectTransform[] Figures { get; }

    public void Hide()
    {
        this.Shown(false);
        Switch(null);
    }

    /// <summary>Names, for a moment, the weapon that has just been chosen.</summary>
    public void ShowWeaponName(Item? item) =>
        _WeaponLabel.ShowText(HudKit.NameOfItem(item?.Id ?? ""), item is null ? null : KindKeyOf(item.Definition));

    public void ShowHit() => _HitMarker.ShowHit();

    /// <summary>Call it each frame.</summary>
    public void Show(SightFace face, Camera camera, bool inMiles)
    {
        float seconds = App.Clock.DeltaTime;
        var crosshair = _Crosshairs[face.Type];
        this.Shown(true);
        _Sight.Shown(face.IsAimed);
        Switch(crosshair);
        crosshair.Update(face, camera, seconds);
        ShowStatus(face);

        // For a gun this is where the shells come down, even while the status refers to a target further off.
        ShowDistance(face, crosshair.UseTargetPosition ? face.PointDistance : face.TargetDistance, inMiles);
        ShowAmmunition(face);
        _HitMarker.Advance(seconds);
        _WeaponLabel.Advance(seconds);
    }

    void Switch(Crosshair? crosshair)
    {
        if (crosshair == _Current)
            return;
        _Current?.Enable(false);
        _Current = crosshair;
        _Current?.Enable(true);
    }

    void ShowStatus(SightFace face)
    {
        var weapon = face.Weapon;
        _StatusText.Literal = LocalizationService.Current.Get(weapon.StatusKey);
        _StatusText.Color = ColorOf(weapon);

        bool isWaiting = weapon.Status is WeaponStatus.Reloading or WeaponStatus.Capturing;
        _SecondsText.Shown(isWaiting).WriteCountdown(weapon.SecondsLeft);
        _MagazineArc.Fill = weapon.Status is WeaponStatus.NoAmmo ? 0 : weapon.RingFill;
        _MagazineArc.Pieces = weapon.RingPieces;
        _MagazineArc.Color = weapon switch
        {
            { CanFire: true } => Palette.Signal,
            { Status: WeaponStatus.Reloading } => Palette.Info,
            { Status: WeaponStatus.Capturing } => Palette.Warn,
            _ => HudKit.White(0.6f),
        };
    }

    void ShowDistance(SightFace face, float distance, bool inMiles)
    {
        bool hasRange = face.MaxRange > 0;
        _RangeArc.Shown(hasRange).Fill = distance / face.MaxRange;
        _RangeArc.Color = distance > face.MaxRange ? Palette.Warn : Palette.Signal;

        float shown = Maths.AtMost(distance, face.MaxRange).GetDistance() * (inMiles ? DistanceService.KmToMileCoef : 1);
        _DistanceText.Shown(hasRange);
        float rounded = MathF.Round(shown, 1);
        var texts = LocalizationService.Current;
        if ((rounded, inMiles, texts.CurrentLocale) == _ShownDistance)
            return;
        _ShownDistance = (rounded, inMiles, texts.CurrentLocale);
        string figure = rounded.ToString("F1", App.Current.Interface.Numbers);
        _DistanceText.Literal = texts.Format(inMiles ? "Units/Miles" : "Units/Kilometres", figure);
    }

    void ShowAmmunition(SightFace face)
    {
        int loaded = face.Weapon.Loaded;
        _AmmunitionText.Color = face.IsEmpty ? HudKit.White(0.55f) : Color.White;
        switch (face.Weapon.Magazine > 1, face.Weapon.Reserve)
        {
            case (true, null):
                _AmmunitionText.Write($"{loaded}/{Endless}");
                break;
            case (true, { } reserve):
                _AmmunitionText.Write($"{loaded}/{reserve}");
                break;
            case (false, null):
                _AmmunitionText.Value = Endless;
                break;
            case (false, { } reserve):
                _AmmunitionText.Write($"{loaded + reserve}");
                break;
        }
    }

    /// <summary>
    /// The type of a weapon may be named for ships: in some languages the word for a gun means a ship's gun. Aircraft and troops have slots
    /// of their own, whose names fit their weapons.
    /// </summary>
    static string KindKeyOf(ItemDefinition item) => $"{item.EquipmentSlotType}".StartsWith("Pawn_", StringComparison.Ordinal)
        ? Constants.SharedStringKeys.GetSlotNameKey(item.EquipmentSlotType)
        : Constants.SharedStringKeys.GetSlotNameKey(item.ItemPreviewType);

    static Color ColorOf(WeaponFace weapon) => weapon.Status switch
    {
        WeaponStatus.Ready when weapon.Obstacle is Obstacle.None => Palette.Signal,
        WeaponStatus.Active => Color.White,
        _ when weapon.Obstacle is Obstacle.Launched or Obstacle.GoingAshore => Color.White,
        WeaponStatus.OutOfRangeBlock or WeaponStatus.NoAmmo or WeaponStatus.Inactive => Palette.BadText,
        _ => Palette.Warn,
    };

    Ring Arc(float from, float sweep) => _Sight.Box("arc").Sized(ArcDiameter).Add(new Ring
    {
        Thickness = 5,
        From = from,
        Sweep = sweep,
        TrackColor = HudKit.White(0.35f),
        RoundEnds = true,
        RimWidth = 1.5f,
    });
}
