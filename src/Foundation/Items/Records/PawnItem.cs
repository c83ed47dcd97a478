using Quill.Protocol;
using Zeph.Items.Stats;

namespace Zeph.Items.Records;

/// <summary>An item that goes into battle as a pawn of its own.</summary>
public abstract class PawnItem : Item
{
    public required PawnConfig Stats { get; init; }

    /// <summary>How a bot handles it.</summary>
    public BotType BotType { get; init; }

    public override void OnLoaded() => Stats.Id = Id;
}
