using TamberLib.Remote.Chat;
using TamberLib.State;
using TamberLib.State.Commands;

namespace TamberLib.Progress.Players;

/// <summary>Words for the names of new players; a row may have only one of the two.</summary>
public sealed class NicknamesGenerationDef
{
    public string Adjective = "";
    public string Noun = "";
}

public sealed class BotNicknameDef
{
    public string Nickname = "";
}

[MessagePackObject]
public sealed class NicknameModuleState
{
    [Key(0)] public string? Username;
    [Key(1)] public bool UsernameChangedByUser;
}

/// <summary>The player's name: generated at first, until the player chooses one.</summary>
public sealed class NicknameModule(ISharedLogic logic) : SharedLogicModule<NicknameModuleState>(logic)
{
    public const int MinNameLength = 3, MaxNameLength = 20;

    public readonly OrderedScheduledAction<string> NicknameChanged = new(logic);

    [Dependency] readonly List<NicknamesGenerationDef> _NicknamesGenerationDefs = null!;
    [Dependency] readonly List<BotNicknameDef> _BotNicknameDefs = null!;
    [Dependency] readonly RandomModule _RandomModule = null!;

    public string Username => State.Username ?? "";

    public IReadOnlyList<BotNicknameDef> BotNicknameDefs => _BotNicknameDefs;

    /// <summary>Whether a player may choose this name. Blanks around it do not count.</summary>
    public static bool IsAllowed(string? name) =>
        name?.Trim() is { Length: >= MinNameLength and <= MaxNameLength } core && !core.Contains(' ');

    /// <summary>The name of another player in a form that is safe to show: a modified game could have filled it with line breaks.</summary>
    public static string Sanitize(string? name) =>
        Consts.Cut(string.Concat((name ?? "").Where(letter => !char.IsControl(letter))), MaxNameLength);

    public override void MakeDefaultState() =>
        State = new NicknameModuleState { Username = DrawWord(row => row.Adjective) + DrawWord(row => row.Noun) };

    /// <param name="userAction">The player chose it. Other names, such as that of a platform's account, never replace a chosen one.</param>
    [SharedCommand]
    public bool SetUsername(string username, bool userAction)
    {
        if (userAction ? !IsAllowed(username) : State.UsernameChangedByUser)
            return false;

        State.Username = username;
        State.UsernameChangedByUser = userAction;
        NicknameChanged.Schedule(username);
        return true;
    }

    string DrawWord(Func<NicknamesGenerationDef, string> column)
    {
        var words = _NicknamesGenerationDefs.Select(column).Where(word => word != "").ToList();
        string? drawn = _RandomModule.ChooseByRandom(words, _ => 1);
        return drawn is null ? "" : drawn[..1].ToUpperInvariant() + drawn[1..].ToLowerInvariant();
    }
}
