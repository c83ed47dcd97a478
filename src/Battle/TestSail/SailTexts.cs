using Quill.Localization;

namespace Zeph.TestSail;

/// <summary>The words of the sailing screen.</summary>
static class SailTexts
{
    public static string Text(string name) => LocalizedString.GetValue("TestSail/" + name);
}
