namespace Zeph.Hud;

/// <summary>Hides the battle interface.</summary>
[NotBuilt]
public sealed class GameHideUIService
{
    public bool IsHidded { get; private set; }
}
