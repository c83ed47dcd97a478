using Zeph.Audio;
using Zeph.Core;
using Zeph.Presentation.VFX;

namespace Zeph.Presentation.Aircraft;

/// <summary>Vapour at the wing tips of an airplane that pulls hard, and the rush of the air for a player who flies it.</summary>
public sealed class AirFlowView(string sfxName) : ViewPart
{
    /// <summary>Shares of the airplane's hardest pull between which vapour and sound grow.</summary>
    const float StartPercent = 0.3f, FinishPercent = 0.7f, SfxStartPercent = 0.1f, SfxFinishPercent = 0.9f;

    [Dependency] readonly AudioService _AudioService = null!;

    readonly EngineLoop _Wind = new(sfxName);

    public List<AirFlowEffect> Flows { get; set; } = [];

    public override void UpdateView(World world, Entity entity)
    {
        foreach (var flow in Flows)
            flow.SetValue(world.PullOf(entity, StartPercent, FinishPercent));
        if (world.Has<CameraTargetTag>(entity))
            _Wind.KeepPlaying(_AudioService, Transform, world.PullOf(entity, SfxStartPercent, SfxFinishPercent));
        else
            _Wind.Stop();
    }

    public override void CleanUpView(World world, Entity entity)
    {
        _Wind.Stop();
        foreach (var flow in Flows)
            flow._Trail.Clear();
        base.CleanUpView(world, entity);
    }
}

/// <summary>The cloud over the wings of an airplane at the limit of its turn.</summary>
public sealed class AirBurstView(AirBurstEffect burst) : ViewPart
{
    const float StartPercent = 0.7f, FinishPercent = 0.95f;

    public override void UpdateView(World world, Entity entity) => burst.SetValue(world.PullOf(entity, StartPercent, FinishPercent));
}
