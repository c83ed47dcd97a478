using Quill.Protocol;
using Zeph.Items.Stats;

namespace Zeph.Items.Records;

/// <summary>An item that takes part in a battle as a separate pawn.</summary>
public abstract class PawnItem : Item
{
    public required PawnConfig Stats { get; init; }

    /// <summary>How a bot handles the pawn.</summary>
    public BotType BotType { get; init; }

    public override void OnLoaded() => Stats.Id = Id;
}
