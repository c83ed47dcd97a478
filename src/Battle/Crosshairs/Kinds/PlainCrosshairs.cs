using Vantor.Drawing;
using Zeph.Weapons;

namespace Zeph.Crosshairs.Kinds;

/// <summary>The empty sight of weapons that aim themselves.</summary>
sealed class NoneCrosshair(IElement parent) : Crosshair(parent)
{
    public override bool UseTargetPosition => false;
}

/// <summary>The sight of what is launched without being aimed.</summary>
sealed class DefaultCrosshair : Crosshair
{
    public DefaultCrosshair(IElement parent) : base(parent) => Hairs.Dot(this);
}

/// <summary>Seen from above; the rings on the water do the rest.</summary>
sealed class HeavyRocketCrosshair : Crosshair
{
    readonly Hairs _CrosshairsCross;

    public HeavyRocketCrosshair(IElement parent) : base(parent) => _CrosshairsCross = Hairs.Spokes(this, from: 6, to: 20, width: 2.5f);

    public override void Update(SightFace face, Camera camera, float seconds) =>
        _CrosshairsCross.Color = face.Weapon.Status is WeaponStatus.OutOfRangeBlock ? Palette.Bad : Color.White;
}

/// <summary>A few lines that dim while the weapon reloads; what it will hit is drawn on the water.</summary>
abstract class TintedCrosshair : Crosshair
{
    readonly Hairs _Cross;

    protected TintedCrosshair(IElement parent, params (Vector2 From, Vector2 To)[] lines) : base(parent) =>
        _Cross = Hairs.Of(this, lines, width: 2.5f);

    public override void Update(SightFace face, Camera camera, float seconds) => _Cross.Color = TintOf(face);
}

/// <summary>An arrow that points down.</summary>
sealed class AirbombCrosshair(IElement parent)
    : TintedCrosshair(parent, (new(-14, 14), new(0, 0)), (new(14, 14), new(0, 0)), (new(0, 30), new(0, 12)));

/// <summary>A fan that opens away from the ship.</summary>
sealed class UnguidedTorpedoCrosshair(IElement parent)
    : TintedCrosshair(parent, (new(-12, -30), new(-26, -8)), (new(0, -28), new(0, -2)), (new(12, -30), new(26, -8)));
