using Quill.Services;

namespace Zeph.Contexts;

/// <summary>The id of a private game; empty for an ordinary match.</summary>
public sealed record CustomGameSettings(string GameId = "");

/// <summary>The file with the <see cref="Contexts.CustomGameSettings"/>.</summary>
[ContentKind]
public sealed class CustomGameSettingsProvider : DataAsset
{
    public CustomGameSettings CustomGameSettings { get; init; } = new();
}

/// <summary>Knows whether this battle is a private game, and which one.</summary>
public sealed class CustomGameService : ILoadableService
{
    [Dependency] readonly CustomGameSettings _CustomGameSettings = null!;

    public string GameId { get; private set; } = "";
    public bool JoinGame => !string.IsNullOrEmpty(GameId);

    public void Load() => GameId = _CustomGameSettings.GameId;
}
