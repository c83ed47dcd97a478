using Quill.Tasks;

namespace Zeph.Core.Worlds;

/// <summary>Makes the context's world the current one and registers it; it runs only once its systems are injected.</summary>
/// <param name="letter">The frame table's letter for this kind of world.</param>
public abstract class WorldInitializeTaskBase(string worldName, char letter) : AutoCompletedTask
{
    [Dependency] protected readonly Container _Container = null!;

    protected override void AutoCompletedRun()
    {
        World.Current?.Dispose();
        var world = World.Current = new World(worldName);
        _Container.RegisterInstance(world);
        MakeDatabase(world);
        world.Systems.Load(FrameTable.Game, letter);
    }

    protected virtual void MakeDatabase(World world) => ResourceDatabaseAuthoring.Bake(world);
}

public sealed class GameWorldInitializationTask() : WorldInitializeTaskBase("GameWorld", 'B');

/// <summary>The port needs few templates at first, so the start of the game does not wait for them all.</summary>
public sealed class MenuWorldInitializationTask() : WorldInitializeTaskBase("MenuWorld", 'M')
{
    protected override void MakeDatabase(World world) => ResourceDatabaseAuthoring.CreateDeferred(world);
}

public sealed class StartShipWorldInitializationTask() : WorldInitializeTaskBase("StartShipWorld", 'S');
