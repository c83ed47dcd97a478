namespace Quill.Extensions;

/// <summary>A GUID in 22 characters: Base64 of its bytes without the padding.</summary>
[UnusedByGame]
public static class GuidExtensions
{
    public static string ToShortGuid(this Guid guid) => Convert.ToBase64String(guid.ToByteArray()).TrimEnd('=');

    /// <summary>A text that is not a GUID is returned unchanged.</summary>
    public static string ToShortGuid(this string text) => Guid.TryParse(text, out var guid) ? guid.ToShortGuid() : text;

    public static Guid FromShortGuid(this string shortGuid) => new(Convert.FromBase64String(shortGuid + "=="));

    public static string FromShortGuidToString(this string shortGuid) => shortGuid.FromShortGuid().ToString();
}
