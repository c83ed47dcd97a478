using Zeph.Signals;

namespace Zeph.Weapons.Launching;

/// <summary>The change of control that a launcher asks for.</summary>
static class Handover
{
    const float DelaySeconds = 0.3f;

    /// <summary>So long the request waits for a pawn that is still to appear.</summary>
    const float LifeSeconds = 1;

    public static ChangeControlIntentionSignal To(uint pawnId) => new(pawnId, DelaySeconds, LifeSeconds);
}
