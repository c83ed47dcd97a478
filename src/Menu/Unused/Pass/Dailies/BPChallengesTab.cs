using System.Collections;
using Quill.Extensions;
using Quill.Signals;
using Zeph.Pass.Parts;
using Zeph.Profile.Challenges;
using Zeph.UI.Animations;

namespace Zeph.Pass.Dailies;

/// <summary>The day's challenges as a plain list that any screen can hold. Completed ones are claimed when the list is hidden.</summary>
[UnusedByGame(Instead = "BattlePassChallengeTab")]
public sealed class BPChallengesTab : PassWidget
{
    /// <summary>Seconds between two claims of <see cref="ClaimOneByOne"/>.</summary>
    const float DelayBetweenWidgets = 0.85f;

    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly ChallengeService _ChallengesService = null!;
    [Dependency] readonly BattlePassChallengesPanelProgressService _ProgressSaver = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly List<ChallengeHost> _Hosts = [];
    bool _IsOpen;

    public BPChallengesTab(IElement parent) : base(parent)
    {
        this.AsColumn();
        RefreshWithDailies();
        RefreshOn<BattlePassPremiumReceivedSignal>();
        Listen<BattlePassChallengesStartedSignal>(_ => _Hosts.ForEach(host => host.Expand()));
    }

    public IEnumerable<ChallengeHost> Hosts => _Hosts.Where(host => host.Object.Active);

    public override void Refresh()
    {
        _Hosts.ShowEach(_Pass.CurrentDailyChallenges, () => new ChallengeHost(this), (host, daily) => host.Quest.Show(daily));
        if (!_IsOpen)
            _SignalBus.FireSignal(new BattlePassChallengesTabOpenedSignal());
        _IsOpen = true;
    }

    /// <summary>Claims the completed challenges from top to bottom, and folds each of their rows away.</summary>
    public IEnumerator ClaimOneByOne()
    {
        foreach (var host in Hosts.ToList())
        {
            if (!Settle(host))
                continue;
            host.Collapse();
            yield return Wait.Seconds(DelayBetweenWidgets);
        }
    }

    protected override void OnDisabled()
    {
        if (!_IsOpen)
            return;
        _IsOpen = false;
        foreach (var host in Hosts)
            Settle(host);
    }

    /// <summary>Saves the progress that the row has shown, and returns whether its reward has just been claimed.</summary>
    bool Settle(ChallengeHost host)
    {
        string id = host.Quest.Id;
        _ProgressSaver.SaveChallengeProgress(id, _ChallengesService.GetChallengeProgress(id));
        return _ChallengesService.GetChallengeCompleted(id) && _Pass.ClaimChallengeReward(id);
    }
}

/// <summary>The room of one row, which can fold and unfold.</summary>
[UnusedByGame]
public sealed class ChallengeHost : Widget
{
    const float StartHeight = ChallengeRow.Height + 12;

    readonly LayoutElement _Room;

    public ChallengeHost(IElement list)
    {
        list.Box("host").Add(this);
        this.Add(new Mask());
        _Room = this.Add(new LayoutElement { PreferredHeight = StartHeight });
        Quest = new BattlePassQuestWidget(this).Along(Anchor.Top, ChallengeRow.Height);
    }

    public BattlePassQuestWidget Quest { get; }

    public void Collapse() => Resize(0);

    public void Expand() => Resize(StartHeight);

    void Resize(float height)
    {
        if (IsRunning)
            Start(LayoutElementHeightAnimation.AnimateRoutine(_Room, Curve.EaseInOut(), _Room.PreferredHeight ?? 0, height));
        else
            _Room.PreferredHeight = height;
    }
}
