using Quill.Protocol.Snapshots;
using Zeph.Localization;

namespace Zeph.Hud.Results;

/// <summary>How a battle ended, in words: the keys of a title and of the reason for it.</summary>
public readonly record struct Verdict(string TitleKey, string ReasonKey, Color Color)
{
    /// <param name="reason">None for a player who was sunk before the end.</param>
    /// <param name="teamResult">The result of such a player's team, once the match is over.</param>
    public static Verdict Of(MatchResult result, EndReason reason, MatchResult? teamResult = null) => (result, reason) switch
    {
        (MatchResult.Win, _) => new("Game/Result/Victory", "Game/Result/EnemySunk", Palette.Signal),
        (MatchResult.Defeat, EndReason.TeamDead) => new("Game/Result/Defeat", "Game/Result/TeamSunk", Palette.Enemy),
        (MatchResult.Draw, EndReason.TimeEnd) => new("Game/Result/Draw", "Game/Result/TimeUp", Palette.Info),
        (MatchResult.Draw, _) => new("Game/Result/Draw", "Game/Result/AllSunk", Palette.Info),
        _ when teamResult is MatchResult.Defeat => new("Game/Result/Defeat", "Game/Result/Sunk/Defeat", Palette.Enemy),
        _ => new("Game/Result/Neutral", $"Game/Result/Sunk/{teamResult?.ToString() ?? "GoesOn"}", Palette.Info),
    };
}

/// <summary>The head of the result screen: the verdict, where and how long the battle was fought, and the ships still afloat.</summary>
public sealed class ResultView
{
    readonly Text _Title, _Reason, _Place, _Allies, _Enemies;
    readonly Shape _Mark;

    public ResultView(IElement parent)
    {
        var words = parent.Column(8, across: Align.Start).At(Anchor.TopLeft, 60, 28);
        var heading = words.Column(6);
        _Title = heading.Label("", TextStyle.Verdict).Rimmed();
        _Mark = heading.Plate(Color.Clear, Contour.Raked(1)).Sized(0, 8);
        var lines = words.Column();
        var line = lines.Row(16);
        _Reason = line.Label("", TextStyle.PanelTitle).Rimmed();
        _Place = line.Label("", TextStyle.Row, Palette.TextMid).Rimmed();
        SunkBy = lines.Label("", TextStyle.Row).Rimmed().Shown(false);

        var score = parent.Box("afloat").At(Anchor.Top, 0, 40).Sized(280, 120);
        _Allies = BuildScore(score, Anchor.TopLeft, Palette.Ally, "Game/Hud/Allies");
        _Enemies = BuildScore(score, Anchor.TopRight, Palette.Enemy, "Game/Hud/Enemies");
        score.Label("", TextStyle.Label, Palette.TextMid).Says("Game/Hud/Afloat").Rimmed().At(Anchor.Top, 0, 32);
    }

    public string Title => _Title.Value;
    public Text SunkBy { get; }

    public void SetResult(Verdict verdict)
    {
        _Title.Says(verdict.TitleKey);
        _Reason.Says(verdict.ReasonKey);
        _Mark.Color = verdict.Color;
    }

    public void SetBattle(string mapName, TimeSpan length, int alliesAfloat, int enemiesAfloat)
    {
        _Place.Says("Game/Result/Place", mapName, $"{length:mm\\:ss}");
        _Allies.Write($"{alliesAfloat}");
        _Enemies.Write($"{enemiesAfloat}");
    }

    static Text BuildScore(IElement score, Anchor side, Color color, string teamKey)
    {
        var column = score.Column(4, across: Align.Center).At(side).Sized(130, 0);
        var figure = column.Label("", TextStyle.Figure(68), color).Rimmed();
        column.Label("", TextStyle.Label).Says(teamKey).Rimmed();
        return figure;
    }
}
