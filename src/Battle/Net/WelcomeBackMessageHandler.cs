using Quill.Messaging;
using Quill.Protocol.Messages;
using VantorDI;
using Zeph.Match;
using Zeph.Net.Pawns;

namespace Zeph.Net;

/// <summary>Gives a player who comes back to a battle what they have done in it, and the cooldowns of their ship.</summary>
sealed class WelcomeBackMessageHandler : MessageHandler<WelcomeBackMessage>
{
    [Dependency] readonly DamageStatisticsService? _DamageStatistics;
    [Dependency] readonly AbilityService? _AbilityService;

    public override void MessageReceived(WelcomeBackMessage message, MessageHeader header)
    {
        // It comes once more when the battle has loaded.
        if (_DamageStatistics is null || _AbilityService is null)
            return;

        _DamageStatistics.Remember(message);
        foreach (var use in message.AbilityUses)
            _AbilityService.RememberUse(use.AbilityGameId, use.ActivationTimestamp);
    }
}
