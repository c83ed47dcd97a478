using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Snapshots;
using Quill.Referee.Pawns;
using Zeph.Abilities;
using Zeph.Air;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Net;
using Zeph.Net.Shooting;
using Zeph.Projectiles;
using Zeph.Weapons;

namespace Zeph.Bots;

/// <summary>Follows the room's decision on which client plays which bot: this client simulates and commands those that it owns.</summary>
/// <remarks>Another player counts as a bot for as long as they are away.</remarks>
public class AIControlService : IBotControl, ISnapshotDataUpdateReceiver<List<BotSnapshot>>
{
    [Dependency] protected readonly PlayerIdsService PlayerIdsService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;
    [Dependency] readonly AIService _AIService = null!;
    [Dependency] readonly AmmunitionService? _AmmunitionService;
    [Dependency] readonly AIOverMindService _AIOverMindService = null!;
    [Dependency] readonly World _World = null!;

    readonly Dictionary<byte, byte> _OwnerOfBot = [];
    ReturnWatch _Watch;

    /// <summary>Whether bots fight at all, or only lie there as targets.</summary>
    protected virtual bool PlaysBots => true;

    public bool IsControlledByLocalPlayer(byte botShortPlayerId) =>
        _OwnerOfBot.TryGetValue(botShortPlayerId, out byte owner) && PlayerIdsService.IsLocal(owner);

    /// <summary>Whether a pawn gets its own tree for the times when nobody controls it.</summary>
    public virtual bool HasEnableIdleAI(uint gameId) => true;

    public void ReceiveSnapshotDataUpdate(List<BotSnapshot> data, int timestamp)
    {
        foreach (var entry in data)
        {
            if (entry is not { BotShortPlayerId: { } bot, OwnerShortPlayerId: { } owner })
                continue;
            if (!PlayerIdsService.IsLocal(bot))
                SetBotOwner(bot, owner);
            else if (_OwnerOfBot.TryAdd(bot, owner))
                LearnWhatIsLeft(bot);
        }

        // The room lists the local player if there was somebody to stand in. If not, the bots have fought on here, and the room has yet to
        // hear of what they have used.
        if (!_Watch.DetectReturn(timestamp) || !_OwnerOfBot.ContainsKey(PlayerIdsService.LocalShortPlayerId))
            return;
        foreach (byte captain in _OwnerOfBot.Keys)
        {
            if (PlayerIdsService.IsLocal(captain) || IsControlledByLocalPlayer(captain))
                LearnWhatIsLeft(captain);
        }
    }

    void SetBotOwner(byte bot, byte owner)
    {
        // A bot that waits for a new owner is better played by its old one than left dead in the water.
        if (owner == AiConstant.NO_OWNER && PlaysBots)
            return;

        bool wasOurs = IsControlledByLocalPlayer(bot);
        _OwnerOfBot[bot] = owner;
        if (wasOurs == IsControlledByLocalPlayer(bot))
            return;
        if (wasOurs)
            HandOver(bot);
        else
            TakeOver(bot);
    }

    void TakeOver(byte bot)
    {
        ChangePawnsOwnershipTag<RemoteTag, LocalTag>(bot);
        LearnWhatIsLeft(bot);
        if (!PlaysBots || _World.IsDisposed)
            return;
        _AIService.RegisterPlayerAI(bot);

        // Units that are already out have had no AI on this client so far. The captain only commands the ship.
        foreach (uint pawn in _PawnService.GetPlayerPawns(bot).Where(pawn => !_PawnService.IsShip(pawn)))
            _AIService.EnableSimpleAI(pawn);
    }

    void HandOver(byte bot)
    {
        ChangePawnsOwnershipTag<LocalTag, RemoteTag>(bot);
        _AIService.UnregisterPlayerAI(bot);
        _AIService.DisableSimpleAI(bot);
        foreach (uint pawn in _PawnService.GetPlayerPawns(bot))
            _AIOverMindService.ResetTarget(pawn);
    }

    /// <summary>The bot's weapons and abilities were counted by the client that commanded it until now.</summary>
    void LearnWhatIsLeft(byte bot)
    {
        foreach (uint pawn in _PawnService.GetPlayerPawns(bot))
            _AmmunitionService?.UpdatePawnWeapon(pawn);
    }

    /// <summary>
    /// Covers all that acts for the bot, including its mines and fires: only the client that owns them reports what they do.
    /// </summary>
    void ChangePawnsOwnershipTag<TOld, TNew>(byte bot) where TOld : struct, IComponent where TNew : struct, IComponent
    {
        if (_World.IsDisposed)
            return;
        var pawns = _PawnService.GetPlayerPawns(bot);
        foreach (var pawn in _World.Each<GameEntityId, LinkedElement>())
        {
            if (!pawns.Contains(_World.Get<GameEntityId>(pawn).Id))
                continue;

            // The next captain must take command again, which silences the ship's own tree. Until then no old orders may drive the ship.
            _World.Remove<ControlTag>(pawn);
            if (_World.Has<MoveData>(pawn))
                _World.Get<MoveData>(pawn).Value = Vector2.Zero;
            SwapMembers(pawn);
        }

        foreach (var squadron in _World.Each<GameEntityId, SquadronTag>())
            SwapIfBots(squadron, _World.Get<GameEntityId>(squadron).Id);
        foreach (var projectile in _World.Each<GameEntityId, ProjectileTag>())
            SwapIfBots(projectile, _World.Get<GameEntityId>(projectile).Id);

        // A fire is attached to the ship that it burns, but changes owner with the ship that lit it.
        foreach (var effect in _World.Each<BaseStatusEffectData>())
            SwapIfBots(effect, _World.Get<BaseStatusEffectData>(effect).SourceGameId);

        void SwapMembers(Entity pawn)
        {
            foreach (var member in _World.Buffer<LinkedElement>(pawn))
            {
                if (!_World.Has<BaseStatusEffectData>(member.Entity))
                    Swap(member.Entity);
                if (_World.Has<TargetData>(member.Entity) && !_World.Has<KamikazeTag>(member.Entity))
                    _World.Get<TargetData>(member.Entity).Target = Entity.Null;
            }
        }

        void SwapIfBots(Entity entity, uint makerId)
        {
            if (makerId.GetShortPlayerId() == bot)
                Swap(entity);
        }

        void Swap(Entity entity)
        {
            if (!_World.Has<TOld>(entity))
                return;
            _World.Remove<TOld>(entity);
            _World.Add<TNew>(entity);
        }
    }
}
