using Quill.Protocol.Configs;
using Quill.Referee.Pawns;
using Vantor.Entities;
using Zeph.Signals;
using Zeph.Tests.Lifecycle;

namespace Zeph.Tests.Air;

/// <summary>Transport helicopters of a bot that this client runs, at which the camera looks.</summary>
public sealed class TransportLandingTests : IDisposable
{
    const uint Transports = 1, Helicopter = 2, Troops = 3, Vehicle = 4;

    readonly BattleWorld _Battle = new(area: "Zeph.Air.Landing", register: battle =>
    {
        battle.Add(new SquadronConfig
        {
            Squadrons =
            [
                new() { GameId = Transports, LauncherGameId = Transports, SquadronParticipants = [Helicopter] },
                new() { GameId = Troops, LauncherGameId = Troops, SquadronParticipants = [Vehicle] },
            ],
        });
        var squadrons = battle.Load(new ServerSquadronInfoService());
        squadrons.Initialize();
        battle.Add<ISquadronInfoService>(squadrons);
    });

    World World => _Battle.World;

    public void Dispose() => _Battle.Dispose();

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void A_landing_changes_screen_and_control_only_for_the_player_who_flies_it(bool isPlayers, int changes)
    {
        var helicopter = World.Create(new GameEntityId { Id = Helicopter });
        World.Add<CameraTargetTag>(helicopter);
        World.Mark<LocalPlayerControlTag>(helicopter, isPlayers);
        var squadron = World.Create(new GameEntityId { Id = Transports });
        World.Add(squadron, new LandingTaskData { LandingSquadron = Troops });
        World.Add<SquadronTag>(squadron);
        World.Add<FlySquadronTag>(squadron);
        World.Add<HelicopterTag>(squadron);
        World.Add<LocalTag>(squadron);
        World.AddBuffer<SquadronParticipantElement>(squadron).Add(new() { Entity = helicopter });
        var screens = _Battle.Listen<WatchedHelicopterLandingSignal>();
        var controls = _Battle.Listen<ChangeControlIntentionSignal>();

        World.Add<AbortLandingLaunch>(squadron);
        _Battle.Step();
        World.Add<ReadyToLandTag>(helicopter);
        _Battle.Step();

        Assert.Equal((changes, changes), (screens.Count, controls.Count));
    }
}
