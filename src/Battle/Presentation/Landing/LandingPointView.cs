using Zeph.Air;
using Zeph.Crosshairs.OnWater;
using Zeph.Hud.Hiding;
using Zeph.Markers.Landing;
using Zeph.Net.Pawns;

namespace Zeph.Presentation.Landing;

/// <summary>A ring on the ground in the colour of the point's holder, while the player could land in its zone.</summary>
public sealed class LandingPointView : ViewPart
{
    /// <summary>Metres. It lies on the point's own pad: any higher or wider, it seemed to belong to the next one.</summary>
    const float Radius = 2.2f, Width = 0.24f, Lift = 0.08f;
    const float FillOpacity = 0.15f;

    [Dependency] readonly LandingDataProviderService _LandingDataProviderService = null!;
    [Dependency] readonly GameHideUIService _GameHideUIService = null!;

    SeaMark? _Mark;
    Ring _Rim = null!, _Fill = null!;

    public override void UpdateView(World world, Entity entity)
    {
        var point = world.Get<LandingPointData>(entity);
        bool isShown = !_GameHideUIService.IsHidded && _LandingDataProviderService.GetActiveZoneId() == point.LandingZoneId;
        if (isShown && _Mark is null)
            Build();
        _Mark?.Shown(isShown);
        if (!isShown)
            return;

        _Rim.Color = LandingColors.Of(world, point);
        _Fill.Color = _Rim.Color.WithAlpha(FillOpacity);
    }

    void Build()
    {
        _Mark = new SeaMark("Landing point", Object, canBeHidden: true) { Reach = Radius };
        _Mark.Place(Transform.Position, height: Transform.Position.Y + Lift);
        _Fill = SeaMark.SetRadii(_Mark.Band(Color.White), 0, Radius - Width);
        _Rim = SeaMark.SetRadii(_Mark.Band(Color.White), Radius - Width, Radius);
    }
}
