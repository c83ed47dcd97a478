using System.Text.Json;
using TamberLib;
using TamberLib.Remote.Backend;
using Zeph.Online;
using static Zeph.Localization.Constants;

namespace Zeph.Social.Announcements;

/// <summary>
/// The letters that the player has not read, kept on this device, since the backend delivers each only once. Letters whose gift has not
/// been taken are the exception: they come again in the next session, so they are kept only for this one.
/// </summary>
public sealed class UnreadLetters : IDependent
{
    public const string FileName = "letters.json";

    static readonly JsonSerializerOptions _Json = new() { IncludeFields = true, RespectNullableAnnotations = true };

    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    readonly List<LocalizedMessage> _Letters = [];

    /// <summary>The files of the server's earlier addresses, until their letters are in the current one.</summary>
    readonly List<string> _Earlier = [];

    public LocalizedMessage? First => _Letters.FirstOrDefault();

    string Path => PathIn(_Session.SaveFolder);

    public void OnInjected()
    {
        foreach (string path in _Session.EarlierSaveFolders.Select(PathIn).Where(File.Exists))
        {
            if (TryLoad(path))
                _Earlier.Add(path);
        }

        if (File.Exists(Path))
            TryLoad(Path);
        if (_Earlier.Count > 0)
            Save();
        if (_Session.IsProgressMissing)
            Add(NoticeOfMissingProgress());
    }

    public void Add(LocalizedMessage letter)
    {
        _Letters.Add(letter);
        Save();
    }

    public void Remove(LocalizedMessage letter)
    {
        _Letters.RemoveAll(each => ReferenceEquals(each, letter));
        Save();
    }

    /// <summary>For an account that is deleted.</summary>
    public void Clear()
    {
        _Letters.Clear();
        Save();
    }

    public void Save()
    {
        try
        {
            SafeFile.WriteBytes(Path, JsonSerializer.SerializeToUtf8Bytes(_Letters.Where(letter => letter.Gift is null), _Json));
            _Earlier.ForEach(File.Delete);
            _Earlier.Clear();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The unread letters cannot be kept: {exception.Message}");
        }
    }

    static string PathIn(string folder) => System.IO.Path.Combine(folder, FileName);

    bool TryLoad(string path)
    {
        try
        {
            byte[] file = SafeFile.Retry(() => File.ReadAllBytes(path));
            _Letters.AddRange(JsonSerializer.Deserialize<List<LocalizedMessage>>(file, _Json) ?? []);
            return true;
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Unread letters are missing: {exception.Message}");
            return false;
        }
    }

    LocalizedMessage NoticeOfMissingProgress()
    {
        string title = _Localization.Get(SharedStringKeys.WarningText), text = _Localization.Get("Global/Backend/ProgressMissing");
        return new LocalizedMessage { Message = [new LocalizedMessageText(VantorSystemLanguage.Unknown, title, text)] };
    }
}
