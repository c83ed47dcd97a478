using TamberLib.Formatting;
using TamberLib.Remote.Chat;

namespace TamberLib.Online.Chat;

/// <summary>Takes out of a message what the chat's rules forbid.</summary>
public interface IBadWordFilter
{
    FilterReport Filter(ref string text, SystemLanguage language);
}

/// <summary>How often each fault was found; one that was not found has no entry.</summary>
public sealed class FilterReport : Dictionary<BanReason, int>;
