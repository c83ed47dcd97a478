using Quill.Composition;
using Quill.Online.Rooms;
using Quill.Protocol.Configs;
using Quill.Protocol.Messages;
using Zeph.Net;

namespace Zeph.Tests;

/// <summary>Damage that no shot has done: the room hears of it as if one had.</summary>
public static class RoomDamage
{
    /// <summary>More than any ship or unit can take.</summary>
    const float Fatal = 1e6f;

    /// <param name="by">The id of a ship, a unit or one of their weapons.</param>
    public static void Report(uint by, uint victim, float amount = Fatal) => Get<IMessageSender>().SendMessage(
        new DamageDataMessage { SourceId = by, VictimId = victim, DamageAmount = amount }, reliable: true);

    /// <param name="effect">A fire or a leak, such as "Fire_2".</param>
    public static void Afflict(uint by, uint victim, string effect, int milliseconds)
    {
        int now = Get<TimeSynchronizationService>().CurrentServerTimestamp;
        var data = new ApplyStatusEffectData
        {
            SourceGameId = by,
            TargetGameId = victim,
            EffectId = effect,
            StartTimestamp = now,
            EndTimestamp = now + milliseconds,
        };
        Get<IMessageSender>().SendMessage(new ApplyStatusEffectMessage { Data = data }, reliable: true);
    }

    /// <summary>Wins the battle for the player's team, which it returns.</summary>
    public static byte SinkEnemies()
    {
        var players = Get<PlayerConfigs>().Players;
        var own = players[Get<PlayerIdsService>().LocalShortPlayerId];
        foreach (var enemy in players.Where(player => player.Team != own.Team))
            Report(own.Ships[0], enemy.Ships[0]);
        return own.Team;
    }

    static T Get<T>() where T : class => CompositionRoot.Container.Require<T>();
}
