/*
 * Dialogs queue up in StartDialog, and OnFrame starts the next one as a routine only when none is
 * pending. That routine hands each statement to the widget and waits on the widget's state, so
 * fading and typing set the pace. SkipDialogs clears both the queue and the routine.
 */
using System.Collections;
using Quill.Toolbox;

namespace Zeph.Profile.Tutorials;

/// <summary>Plays dialogs through its widget, one after another and statement by statement.</summary>
[UnusedByGame]
public sealed class DialogManager : Component
{
    const float HoldSeconds = 4;

    readonly Queue<DialogConfig> _PendingDialogs = [];
    Routine? _CurrentDialogTask;

    public required DialogWidget Widget { get; init; }
    /// <summary>
    /// The last statement is still fading out when its routine ends, so the widget has to be asked
    /// too.
    /// </summary>
    public bool Hidden => _PendingDialogs.Count == 0 && !IsPlaying && Widget.Hidden;

    bool IsPlaying => _CurrentDialogTask is { IsPending: true };

    public void StartDialog(string dialogName) => StartDialog(Resources.Require<DialogConfig>(DialogConfig.Folder + dialogName));

    public void StartDialog(DialogConfig dialog) => _PendingDialogs.Enqueue(dialog);

    /// <summary>Ends the current dialog, and drops the waiting ones.</summary>
    public void SkipDialogs()
    {
        _PendingDialogs.Clear();
        this.StopFiberSafe(ref _CurrentDialogTask);
        Widget.HideStatement();
    }

    protected override void OnFrame()
    {
        if (!IsPlaying && _PendingDialogs.TryDequeue(out var dialog))
            _CurrentDialogTask = Start(Play(dialog));
    }

    IEnumerator Play(DialogConfig dialog)
    {
        foreach (var statement in dialog.DialogData)
        {
            // Lets the previous statement fade out first, even one from the dialog before.
            yield return Wait.Until(() => Widget.Hidden);
            Widget.ShowStatement(statement);
            yield return Wait.Until(() => Widget.ShowAnimationComplete);
            yield return Wait.RealSeconds(HoldSeconds);
            Widget.HideStatement();
        }
    }
}
