/*
 * Makes a new context on every call, and for a battle lets the game mode pick the class.
 */
namespace Zeph.Contexts;

/// <summary>Makes the game's contexts.</summary>
public sealed class ContextFactory : IContextFactory
{
    public CompositionRootContext CreateMenuContext() => new MenuContext();

    public CompositionRootContext CreateStartShipContext() => new StartShipContext();

    /// <summary>
    /// GameMode.TutorialGameMode has no arm, so passing it ends in the ArgumentException.
    /// </summary>
    public CompositionRootContext CreateGameContext(GameStartParameters parameters) => parameters.GameModeIndex switch
    {
        GameMode.TestGameMode => new GameContext(parameters),
        GameMode.TestDriveMode => new TestDriveContext(parameters),
        _ => throw new ArgumentException($"Invalid game mode {parameters.GameModeIndex}"),
    };
}
