namespace Zeph.Profile.Tutorials;

/// <summary>A short conversation, in speaking order.</summary>
[ContentKind]
[UnusedByGame]
public sealed class DialogConfig : DataAsset
{
    public const string Folder = "Tutorial/Dialogs/";

    public List<DialogStatement> DialogData { get; init; } = [];
}

/// <param name="Avatar">The <see cref="DialogAvatarData.AvatarName"/> of the speaker.</param>
[UnusedByGame]
public sealed record DialogStatement(string Avatar, string StatementLocalizationKey);

/// <summary>The characters who can speak in dialogs.</summary>
[ContentKind]
[UnusedByGame]
public sealed class DialogAvatarConfig : DataAsset
{
    public List<DialogAvatarData> AvatarData { get; init; } = [];

    public DialogAvatarData? GetAvatar(string name) => AvatarData.Find(avatar => avatar.AvatarName == name);
}

/// <param name="Icon">The icon shown as the portrait.</param>
[UnusedByGame]
public sealed record DialogAvatarData(string AvatarName, string AvatarLocalizationKey, string Icon);
