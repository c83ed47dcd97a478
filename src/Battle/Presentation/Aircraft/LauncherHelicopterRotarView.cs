namespace Zeph.Presentation.Aircraft;

/// <summary>The rotors of a helicopter on deck.</summary>
[NotBuilt]
public sealed class LauncherHelicopterRotarView : ViewPart
{
    public List<RotorViewContainer> Rotors { get; private set; } = [];

    public void RegisterRoots(List<RotorViewContainer> rotors) => Rotors = rotors;
}
