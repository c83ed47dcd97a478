/*
 * Spends a round for each firing launcher and announces the shot on the signal bus within the
 * loop, homing data attached, instead of leaving a record entity as RecordShot does.
 */
using Quill.Protocol.Messages;
using Quill.Signals;
using Zeph.Audio;
using Zeph.Toolbox;
using Zeph.Weapons.Firing;
using Zeph.Weapons.Sending;

namespace Zeph.Weapons.Launching;

/// <summary>Launches guided torpedoes and announces each at once; the player's crew calls out their own.</summary>
public sealed class TorpedoLauncherShootSystem : EntitySystem
{
    const string LaunchVoice = "launch_torpedo_voices";

    static readonly Query _Launchers = Muzzles.Shooting.And<TorpedoLauncherTag, TargetData>();

    [Dependency] readonly SignalBus _SignalBus = null!;
    /// <summary>
    /// May be null; torpedoes then leave without the call.
    /// </summary>
    [Dependency] readonly VoiceSoundService? _VoiceSoundService;

    protected override void OnUpdate()
    {
        foreach (var launcher in World.Each(_Launchers))
        {
            // CanLaunchAtTarget comes before SpendRound, so a launcher aimed at a wreck keeps its
            // round.
            if (!World.CanLaunchAtTarget(launcher) || World.SpendRound(launcher) is not { } shot)
                continue;

            if (World.Has<LocalPlayerControlTag>(World.CarrierOf(launcher)))
                _VoiceSoundService?.AddVoiceToQueue(LaunchVoice);

            // TargetId is 0 without a target, and the roll gets 0 where rockets pass their
            // launcher's id.
            var homing = new TorpedoShootAttachedData
            {
                OffsetFraction = ShotRoll.Of(World.Singleton<ServerTime>(), gameId: 0),
                TargetId = World.TargetIdOf(launcher),
            };
            _SignalBus.Announce(Shots.Of(shot.Position, shot.Rotation.ToEulerRad(), shot.Timestamp, shot.ProjectileId).With(homing));
        }
    }
}
