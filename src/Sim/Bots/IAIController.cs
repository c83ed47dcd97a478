using Vantor.Behaviour;

namespace Zeph.Bots;

/// <summary>Plays a whole bot, or drives one pawn, whenever the <see cref="AIService"/> lets it think.</summary>
public interface IAIController
{
    /// <summary>The player in whose turns it thinks.</summary>
    byte ShortPlayerID { get; }

    /// <summary>Null while it has none, or works without one.</summary>
    Tree? Tree { get; }

    /// <summary>One step of thought.</summary>
    void Update();

    /// <summary>Asks it to set itself up again at its next step.</summary>
    void Restart();
}
