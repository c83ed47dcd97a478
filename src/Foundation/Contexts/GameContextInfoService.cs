namespace Zeph.Contexts;

/// <summary>The kinds of context; all three battle contexts are <see cref="Game"/>.</summary>
public enum GameContextType { Menu, Game, StartShip }

/// <summary>Tells every service which kind of context is current.</summary>
public sealed class GameContextInfoService
{
    public GameContextType CurrentContext { get; private set; }

    public void SetMode(GameContextType newContext) => CurrentContext = newContext;
}
