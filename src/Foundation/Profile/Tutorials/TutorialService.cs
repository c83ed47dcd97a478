namespace Zeph.Profile.Tutorials;

/// <summary>Knows which tutorials the player has completed. While there are none to play, none is ever due.</summary>
[NotBuilt]
public class TutorialService
{
    public virtual bool CanStartFirstTutorial => false;
    public virtual bool CanStartStartShipTutorial => false;
    public virtual bool CanStartFirstBattleTutorial => false;

    public virtual bool IsTutorialComplete(string tutorialId) => true;

    public virtual bool CanStartMenuEquipTutorial(out string reason) => Never(out reason);

    public virtual bool CanStartRookiePathTutorial(out string reason) => Never(out reason);

    public virtual int GetTutorialIndex(string tutorialId) => 0;

    static bool Never(out string reason)
    {
        reason = "";
        return false;
    }
}
