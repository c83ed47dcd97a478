namespace TamberLib.State.Modules;

/// <summary>A module that makes the player wait for something.</summary>
public interface IWaiting
{
    /// <summary>Shortens every wait to at most its whole period from now. Only a clock that ran ahead can have made it longer.</summary>
    void LimitWaits(DateTime now);
}
