using System.Text.Json;
using TamberLib;
using TamberLib.Remote.Backend;
using VantorDI;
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

    public LocalizedMessage? First => _Letters.FirstOrDefault();

    string Path => System.IO.Path.Combine(_Session.SaveFolder, FileName);

    public void OnInjected()
    {
        try
        {
            if (File.Exists(Path))
                _Letters.AddRange(JsonSerializer.Deserialize<List<LocalizedMessage>>(File.ReadAllBytes(Path), _Json) ?? []);
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The unread letters are lost: {exception.Message}");
        }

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
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The unread letters cannot be kept: {exception.Message}");
        }
    }

    LocalizedMessage NoticeOfMissingProgress()
    {
        string title = _Localization.Get(SharedStringKeys.WarningText), text = _Localization.Get("Global/Backend/ProgressMissing");
        return new LocalizedMessage { Message = [new LocalizedMessageText(VantorSystemLanguage.Unknown, title, text)] };
    }
}
