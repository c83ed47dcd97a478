using Vantor.Drawing.Rigs;

namespace Zeph.Contexts.Transitions;

/// <summary>Turns to the new camera's target in the first moments of a blend, and follows it from then on.</summary>
public sealed class LookAtBlendB : ICustomBlender
{
    internal const float SwingShare = 0.05f;

    public CameraState GetIntermediateState(IRigCamera from, IRigCamera to, float share)
    {
        var state = CameraState.Lerp(from.State, to.State, share);
        if (to is not RigCamera { LookAt: { IsDestroyed: false } target })
            return state;
        var look = Rotations.Look(target.Position - state.RawPosition, state.ReferenceUp);
        return state with { RawOrientation = Rotations.Slerp(from.State.RawOrientation, look, CameraState.Damp(SwingShare, share)) };
    }
}

/// <summary>Keeps looking at what the old camera looked at, and turns to the new one's view only at the very end.</summary>
public sealed class LookAtBlendA : ICustomBlender
{
    const float TurnFrom = 0.95f;

    public CameraState GetIntermediateState(IRigCamera from, IRigCamera to, float share)
    {
        var state = CameraState.Lerp(from.State, to.State, share);
        if (from is not RigCamera { LookAt: { IsDestroyed: false } target })
            return state;
        var look = Rotations.Look(target.Position - state.RawPosition, state.ReferenceUp);
        float turn = Maths.Clamp01((share - TurnFrom) / (1 - TurnFrom));
        return state with { RawOrientation = Rotations.Slerp(look, to.State.RawOrientation, turn * turn * turn) };
    }
}

/// <summary>Swings to look straight down within the first moments of a blend.</summary>
public sealed class LookDown : ICustomBlender
{
    public CameraState GetIntermediateState(IRigCamera from, IRigCamera to, float share)
    {
        // A view straight down has no "up" from the sky, so the heading is kept and the sea does not spin.
        var before = from.State.RawOrientation;
        var down = Rotations.Euler(90, before.Forward().Heading(), 0);
        var turned = Rotations.Slerp(before, down, CameraState.Damp(LookAtBlendB.SwingShare, share));
        return CameraState.Lerp(from.State, to.State, share) with { RawOrientation = turned };
    }
}
