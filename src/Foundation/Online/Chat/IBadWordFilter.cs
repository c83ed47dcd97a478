using TamberLib.Formatting;
using TamberLib.Remote.Chat;

namespace TamberLib.Online.Chat;

/// <summary>Removes parts of a message that the chat's rules forbid.</summary>
public interface IBadWordFilter
{
    FilterReport Filter(ref string text, SystemLanguage language);
}

/// <summary>How often each kind of violation was found; kinds that were not found have no entry.</summary>
public sealed class FilterReport : Dictionary<BanReason, int>;
