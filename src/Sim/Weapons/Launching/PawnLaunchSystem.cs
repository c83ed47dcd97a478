/*
 * Turns the whole magazine of each firing launcher into one squadron. The base class picks the
 * squadron and a reliable message requests it; if its author is the local player, members are also
 * spawned at once as predictions. Signals that hand over control are gathered on the way and fired
 * after the last launcher.
 */
using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Signals;
using Zeph.Audio;
using Zeph.Net.Pawns;
using Zeph.Signals;

namespace Zeph.Weapons.Launching;

/// <summary>Launches aircraft. The player's own appear without waiting for the room, and the player gets control of their leader.</summary>
public sealed class PawnLaunchSystem : SquadronLaunchSystem
{
    static readonly Query _Launchers =
        Query.All<PawnLauncher, LocalTag, IsShootingTag, GameEntityId, WeaponMagasinData>().None<LandingLauncher>();

    [Dependency] readonly PawnSpawnService _PawnSpawnService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly BattleVoiceDirectorService _BattleVoiceDirectorService = null!;

    readonly List<ChangeControlIntentionSignal> _SignalsToSend = [];

    protected override void OnUpdate()
    {
        _SignalsToSend.Clear();
        foreach (var launcher in World.Each(_Launchers))
        {
            // Skips before the magazine is touched, so a launcher with no squadron ready keeps its
            // rounds.
            if (NextSquadronOf(launcher) is not { } squadron)
                continue;

            ref int magazine = ref World.Get<WeaponMagasinData>(launcher).CurrentMagasin;
            // Copied before the magazine is emptied, since the reference would read 0 afterwards.
            int count = magazine;
            magazine = 0;
            World.Enable<LaunchedPawnTag>(launcher);

            byte author = squadron.GetShortPlayerId();
            MessageSender.SendMessage(new SpawnSquadronMessage { AuthorId = author, SquadronToSpawn = squadron }, reliable: true);
            if (author == World.Singleton<LocalPlayerData>().ShortPlayerId)
                SpawnAhead(SquadronInfoService.GetSquadronParticipants(squadron), count);
        }

        // Fired outside the loop, so that no listener runs while the query is still being walked.
        foreach (var signal in _SignalsToSend)
            _SignalBus.FireSignal(signal);
    }

    void SpawnAhead(IReadOnlyList<uint> members, int count)
    {
        _BattleVoiceDirectorService.LaunchShoot(members[0]);
        _SignalsToSend.Add(new ChangeControlIntentionSignal(members[0]));
        // A magazine of 3 and a squadron of 5 give 3 predictions.
        for (int i = 0; i < Math.Min(count, members.Count); i++)
            _PawnSpawnService.TrySpawnPawn(members[i], prediction: true);
    }
}
