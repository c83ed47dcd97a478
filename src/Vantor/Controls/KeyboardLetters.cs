namespace Vantor.Controls;

public enum KeyboardLayout { Qwerty, Azerty, Qwertz }

/// <summary>
/// The letters on the player's keyboard, from the place of A to that of Z on a US one. The window does not tell them, so they are at first
/// those that are usual, and then what presses type.
/// </summary>
static class KeyboardLetters
{
    static readonly string[] _Usual = ["ABCDEFGHIJKLMNOPQRSTUVWXYZ", "QBCDEFGHIJKL,NOPARSTUVZXYW", "ABCDEFGHIJKLMNOPQRSTUVWXZY"];

    public static string Of(KeyboardLayout layout) => _Usual[(int)layout];

    /// <summary>One key that types something else than was thought tells of another layout, and so of all other keys.</summary>
    public static string Learn(string known, int place, char letter)
    {
        if (known[place] == letter)
            return known;
        return Array.Find(_Usual, letters => letters[place] == letter) ?? $"{known[..place]}{letter}{known[(place + 1)..]}";
    }
}
