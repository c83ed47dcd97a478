using Zeph.Air;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Presentation.VFX;

namespace Zeph.Presentation.Aircraft;

/// <summary>Flames and sound of an airplane's engines.</summary>
public sealed class AirplaneEnginesView(string sfxName) : ViewPart
{
    /// <summary>The share of its full flame that an engine has at minimum thrust.</summary>
    const float StartValue = 0.15f;

    [Dependency] readonly AudioService _AudioService = null!;
    [Dependency] readonly IVisionService _VisionService = null!;

    readonly EngineLoop _Sound = new(sfxName);

    public List<AirplaneEngineEffect> Engines { get; set; } = [];

    public override void UpdateView(World world, Entity entity)
    {
        bool isRunning = !world.Has<DeadTag>(entity);
        float thrust = world.ThrustOf(entity);
        foreach (var engine in Engines)
        {
            engine.Object.Active = isRunning;
            engine.SetValue(Maths.Lerp(StartValue, 1, thrust));
        }

        if (isRunning && IsHeard(world, entity))
            _Sound.KeepPlaying(_AudioService, Transform, thrust);
        else
            _Sound.Stop();
    }

    public override void CleanUpView(World world, Entity entity)
    {
        _Sound.Stop();
        base.CleanUpView(world, entity);
    }

    /// <summary>Only the leader of a formation is heard, or a sky full of airplanes would take every voice of the mixer.</summary>
    bool IsHeard(World world, Entity airplane) => _VisionService.IsEntityVisible(airplane)
        && (world.Has<SquadronLeaderTag>(airplane) || world.Has<KamikazeTag>(airplane) || world.IsEnabled<TakeOffData>(airplane));
}
