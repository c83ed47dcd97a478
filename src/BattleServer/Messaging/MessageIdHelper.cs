/*
 * Gives each message type a number that travels in the envelope in place of its name. The sender
 * looks the number up by type in the dictionary, and the receiver indexes the list with it, so
 * both directions derive from the one list.
 */
namespace Quill.Messaging;

/// <summary>The type ids of the messages. They are part of the protocol: both ends must have the same table.</summary>
public static class MessageIdHelper
{
    /// <summary>A message's id is its place in this list.</summary>
    public static IReadOnlyList<Type> MessageTypes { get; } =
    [
        typeof(DeliverySuccessfulMessage),
        typeof(FetchTimestamp),
        typeof(SnapshotReceivedFail),
        typeof(SnapshotReceivedSuccess),
        typeof(UpdateClientCommandId),
        typeof(UpdateServerTimestamp),
        typeof(AbilityActivateMessage),
        typeof(AbilityActivateMessageResponse),
        typeof(AddStatModificationMessage),
        typeof(ApplyStatusEffectMessage),
        typeof(ApplyStatusEffectMessageResponse),
        typeof(ClearNegativeStatusMessage),
        typeof(DamageDataMessage),
        typeof(DespawnMessage),
        typeof(HealDataMessage),
        typeof(HitMessage),
        typeof(HitMessageResponse),
        typeof(LaunchKamikazeMessage),
        typeof(LaunchKamikazeMessageData),
        typeof(LaunchKamikazeMessageResponse),
        typeof(PlayerLoaded),
        typeof(ProjectileSyncMessage),
        typeof(ProjectileSyncResponse),
        typeof(RammingDamageData),
        typeof(RemoveStatModificationMessage),
        typeof(RespawnAllBotsMessage),
        typeof(RespawnMessage),
        typeof(ShootData),
        typeof(ShootMessage),
        typeof(ShootMessageResponse),
        typeof(SpawnHelicopterLandingMessage),
        typeof(SpawnSquadronMessage),
        typeof(SpawnStraightLandingMessage),
        typeof(StartGameMessage),
        typeof(SuccessfulKamikazeMessage),
        typeof(SuccessfulKamikazeResponseMessage),
        typeof(TakeLandingPointMessage),
        typeof(TestGameModeSnapshotUpdate),
        typeof(TutorialKillShipMessage),
        typeof(TutorialSpawnShipMessage),
        typeof(UpdateConnectedMessage),
        typeof(UpdatePositionMessage),
    ];

    /// <summary>
    /// Index() pairs each type with its position, so DeliverySuccessfulMessage gets 0 and
    /// AbilityActivateMessage 6. Static initializers run in textual order, so this must stay below
    /// the list. A type listed twice would make ToDictionary throw while the class initializes.
    /// </summary>
    static readonly Dictionary<Type, int> _Ids = MessageTypes.Index().ToDictionary(entry => entry.Item, entry => entry.Index);

    /// <summary>
    /// Matches the exact type only: a subclass of a listed message has no id and throws, which
    /// stops packing before anything is sent.
    /// </summary>
    public static int GetMessageId(Type type) =>
        _Ids.TryGetValue(type, out int id) ? id : throw new ArgumentException($"message id for type {type.FullName} not found");
}
