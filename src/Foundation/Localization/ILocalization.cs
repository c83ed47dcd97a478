namespace TamberLib.Localization;

/// <summary>The game's texts in the player's language.</summary>
public interface ILocalization
{
    /// <summary>Never fails: a key without a text comes back as it is.</summary>
    string Get(string key);
}
