/*
 * Splits the damage into a settled total and a pending addition. SetTotalDamage takes the full
 * total, not the latest hit, and OnFrame merges the addition once the timer runs out.
 */
using Quill.Toolbox;
using Zeph.Hud.Widgets;

namespace Zeph.Hud.Achievements;

/// <summary>The damage dealt. New damage is shown beside the total, and added to it a moment after the last hit.</summary>
public sealed class TotalDamageWidget : Widget
{
    const float TimeToMerge = 1;

    int _CurrentValue, _ValueToAdd;
    float _CurrentTimeToMerge;

    public TotalDamageWidget(IElement parent)
    {
        parent.Row(14).Add(this);
        TotalDamageText = this.SeaLabel("0", TextStyle.Headline with { Tabular = true });
        DeltaDamageText = this.SeaLabel("", TextStyle.Figure(24), Palette.Signal);
    }

    public Text TotalDamageText { get; }
    public Text DeltaDamageText { get; }

    /// <param name="force">Shows the total at once.</param>
    public void SetTotalDamage(int total, bool force = false)
    {
        // After this merge the total equals _CurrentValue, so the next check returns. Only a
        // forced call can lower the figure.
        if (force && total != _CurrentValue)
            Merge(total);
        if (total <= _CurrentValue + _ValueToAdd)
            return;
        // Measured from the settled total, so hits add up: with 100 settled and 50 pending, a
        // total of 180 shows +80 and restarts the wait.
        _ValueToAdd = total - _CurrentValue;
        _CurrentTimeToMerge = TimeToMerge;
        DeltaDamageText.Value = "+" + _ValueToAdd.ToSpacedString();
    }

    protected override void OnFrame()
    {
        _CurrentTimeToMerge -= App.Clock.DeltaTime;
        if (_ValueToAdd > 0 && _CurrentTimeToMerge <= 0)
            Merge(_CurrentValue + _ValueToAdd);
    }

    void Merge(int total)
    {
        _CurrentValue = total;
        _ValueToAdd = 0;
        TotalDamageText.Value = total.ToSpacedString();
        DeltaDamageText.Value = "";
    }
}
