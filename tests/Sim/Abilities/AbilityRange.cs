/*
 * Sets up a running match for the ability tests and gives them short verbs for what the player and
 * the room do. The constructor builds the battle with its services and creates the entities for
 * the local player, the input and a match in progress. Tests begin with Ship or Enemy, whose
 * entities the other methods take. Use and Run step the battle, while CoolDown, Relay, List and
 * Kill call no step, so a test lets frames pass after them to see what follows.
 */
using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Protocol.Snapshots;
using Vantor.Entities;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Tests.Lifecycle;

namespace Zeph.Tests.Abilities;

/// <summary>A running match whose ships carry one ability each. The test plays the room; only player 0 is run here.</summary>
sealed class AbilityRange : IDisposable
{
    public AbilityRange()
    {
        Battle = new BattleWorld(area: ["Zeph.Abilities", "Zeph.Weapons.Reloading"], register: battle =>
        {
            battle.Add(new AbilityService());
            battle.Add(new StatusEffectService());
            battle.Add(new PlayerIdsService());
        });
        World.Create(new LocalPlayerData());
        World.Create(new LocalInputData());
        World.Create(new GameInProgressTag());
    }

    public BattleWorld Battle { get; }
    public World World => Battle.World;

    public void Dispose() => Battle.Dispose();

    /// <summary>The ship's ability is ready, has two charges and shows nothing.</summary>
    /// <param name="item">Its id without the "ability_".</param>
    public (Entity Ship, Entity Ability) Ship(string item, byte player = 0, float x = 0, string name = "tarrick")
    {
        // Nothing but the player varies in this id, so a second ship for the same player would
        // carry an ability with the same id, and Find below could not tell them apart.
        uint id = GameEntityIdExtension.GenerateGameEntityId(player, 0, 1, 30, 0);
        var ship = Battle.Spawn(name, player, change: request =>
        {
            request.SpawnPosition = new Vector3(x, 0, 0);
            // Whatever the request came with is dropped, so that the ability added next is the
            // ship's only one.
            request.EquippedAbilities.Clear();
            request.EquippedAbilities.Add(new AbilitySpawnData(id, 0, 0, "ability_" + item));
        });

        var ability = World.Find<GameEntityId>(id);
        World.Add(ability, new AmmunitionData { AmmunitionCount = 2 });
        if (World.Has<FlareAbility>(ability))
            World.Get<FlareAbility>(ability).VFXName = "";
        CoolDown(ability);
        return (ship, ability);
    }

    public Entity Enemy(byte player, float x) => Ship("smoke_1", player, x).Ship;

    /// <summary>
    /// The status follows in a later step, so run some frames before expecting Ready.
    /// </summary>
    public void CoolDown(Entity ability) => World.Get<RechargingData>(ability).RechargeTime = 0;

    /// <summary>Presses the button and lets one frame pass.</summary>
    public void Use(Entity ship)
    {
        // The whole value is replaced, which leaves AbilityIndex at its default.
        World.Get<AbilityControlData>(ship) = new AbilityControlData { Activate = true };
        Battle.Step();
    }

    /// <summary>The room reports a use on another client.</summary>
    public void Relay(Entity ability, int millisecondsAgo)
    {
        var data = new AbilityActivationData { AbilityGameId = Battle.IdOf(ability), ActivationTimestamp = Battle.Now - millisecondsAgo };
        Battle.Load(new ActivateAbilityResponseHandler()).MessageReceived(new AbilityActivateMessageResponse { Data = data }, default!);
    }

    /// <summary>The room lists these effects on the ship, and no others anywhere.</summary>
    public void List(Entity ship, uint source, params string[] effects) => Battle.Get<StatusEffectService>().ReceiveSnapshotDataUpdate(
    [
        .. effects.Select(effect => new StatusEffectSnapshot
        {
            SourceGameId = source,
            TargetGameId = Battle.IdOf(ship),
            EffectId = effect,
            StartTimestamp = Battle.Now,
            EndTimestamp = Battle.Now + 5000,
        }),
    ], Battle.Now);

    public void Kill(Entity ship) => Battle.Report(Battle.IdOf(ship), health: 0, lastChange: Battle.Now);

    /// <summary>
    /// Rounds up to whole frames, so that at least the given time passes: Run(1) is 30.3 frames and
    /// takes 31 steps.
    /// </summary>
    public void Run(float seconds) => Battle.Step((int)MathF.Ceiling(seconds / 0.033f));

    public List<T> Sent<T>() => [.. Battle.Sent.OfType<T>()];

    public AbilityStatus StatusOf(Entity ability) => World.Get<AbilityStatusData>(ability).Status;
}
