namespace Vantor.Controls;

public enum KeyboardLayout { Qwerty, Azerty, Qwertz }

/// <summary>
/// The letters on the player's keyboard, from the place of A to that of Z on a US one. The window does not report them, so the usual ones
/// are assumed until key presses show what they type.
/// </summary>
static class KeyboardLetters
{
    static readonly string[] _Usual = ["ABCDEFGHIJKLMNOPQRSTUVWXYZ", "QBCDEFGHIJKL,NOPARSTUVZXYW", "ABCDEFGHIJKLMNOPQRSTUVWXZY"];

    public static string Of(KeyboardLayout layout) => _Usual[(int)layout];

    /// <summary>A key that types something unexpected reveals another layout, and with it all other keys.</summary>
    public static string Learn(string known, int place, char letter)
    {
        if (known[place] == letter)
            return known;
        return Array.Find(_Usual, letters => letters[place] == letter) ?? $"{known[..place]}{letter}{known[(place + 1)..]}";
    }
}
