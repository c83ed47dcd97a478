/*
 * Adds the break places inside Thai text to those that LineBreaks has already found. The static
 * constructor looks for an ICU library and keeps pointers to three of its functions; Mark uses
 * them, or falls back to a simple spelling rule if none was found or the breaker cannot be opened.
 * Both ways only set entries and never clear one.
 */
using System.Runtime.InteropServices;

namespace Vantor.Interface;

/// <summary>Thai has no spaces between words. The dictionary of the system's ICU, which .NET needs anyway, knows where they end.</summary>
static unsafe class ThaiWords
{
    const int LineBreaker = 2;
    const int Done = -1;

    static readonly delegate* unmanaged<int, byte*, char*, int, int*, nint> _Open;
    static readonly delegate* unmanaged<nint, int> _Next;
    static readonly delegate* unmanaged<nint, void> _Close;

    static ThaiWords()
    {
        foreach (var (file, suffix) in Libraries())
        {
            if (!NativeLibrary.TryLoad(file, out nint icu) || !NativeLibrary.TryGetExport(icu, "ubrk_open" + suffix, out nint open))
                continue;

            _Open = (delegate* unmanaged<int, byte*, char*, int, int*, nint>)open;
            _Next = (delegate* unmanaged<nint, int>)NativeLibrary.GetExport(icu, "ubrk_next" + suffix);
            _Close = (delegate* unmanaged<nint, void>)NativeLibrary.GetExport(icu, "ubrk_close" + suffix);
            return;
        }
    }

    public static void Mark(string text, bool[] allowed)
    {
        // MarkWords fails before it marks anything, so the two methods never mix.
        if (_Open == null || !MarkWords(text, allowed))
            MarkSyllables(text, allowed);
    }

    static bool MarkWords(string text, bool[] allowed)
    {
        // The text stays pinned until the breaker is closed, because the breaker reads it through
        // this pointer.
        fixed (char* letters = text)
        fixed (byte* language = "th"u8)
        {
            int error = 0;
            nint breaker = _Open(LineBreaker, language, letters, text.Length, &error);
            // ICU reports failures as positive codes; negative ones are warnings.
            if (error > 0)
                return false;

            int end = _Next(breaker);
            while (end != Done && end < text.Length)
            {
                // Boundaries with no Thai letter on either side are left to the rules of
                // LineBreaks.
                allowed[end] |= LineBreaks.IsThai(text[end - 1]) || LineBreaks.IsThai(text[end]);
                end = _Next(breaker);
            }

            _Close(breaker);
            return true;
        }
    }

    /// <summary>Needs no dictionary: some vowels are written before their consonant and always begin a syllable.</summary>
    static void MarkSyllables(string text, bool[] allowed)
    {
        for (int i = 1; i < text.Length; i++)
            allowed[i] |= text[i] is >= '\u0E40' and <= '\u0E44';
    }

    static IEnumerable<(string File, string Suffix)> Libraries()
    {
        if (OperatingSystem.IsWindows())
            return [("icu.dll", "")];
        if (OperatingSystem.IsMacOS())
            return [("libicucore.dylib", "")];
        // Tries versions 60 to 99 upwards and takes the first that loads; the function names carry
        // the same number, as in ubrk_open_72.
        return Enumerable.Range(60, 40).Select(version => ($"libicuuc.so.{version}", $"_{version}"));
    }
}
