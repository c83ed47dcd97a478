namespace Zeph.Tutorials;

/// <summary>Teaches how to equip an item.</summary>
[NotBuilt]
public sealed class EquipItemTutorialService
{
    public void StartTutorial() { }
}
