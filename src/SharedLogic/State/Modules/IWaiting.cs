namespace TamberLib.State.Modules;

/// <summary>A module that makes the player wait for something.</summary>
public interface IWaiting
{
    /// <summary>Leaves no wait longer than its whole period from now. Only a clock that ran ahead can have made it so.</summary>
    void LimitWaits(DateTime now);
}
