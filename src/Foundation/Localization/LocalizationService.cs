using Quill.Services;
using TamberLib.Localization;
using Zeph.Localization;

namespace Quill.Localization;

/// <summary>The game's texts, so far in English only.</summary>
public sealed class LocalizationService : ILocalization, ILoadableService
{
    /// <summary>A broken table stops the start here, where its fault can be named, instead of showing keys on every screen.</summary>
    public void Load() => Resources.Require<TextTable>(TextTable.English);

    public string Get(string key) => TextTable.Get(key);
}
