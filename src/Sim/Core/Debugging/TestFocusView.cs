namespace Zeph.Core.Debugging;

/// <summary>Keeps its object on the current world's <see cref="FocusPoint"/>, if there is one.</summary>
public sealed class TestFocusView : Component
{
    protected override void OnFrame()
    {
        if (World.Current is { } world && world.TryGet(world.First<FocusPoint>(), out WorldMatrix point))
            Transform.Position = point.Position;
    }
}
