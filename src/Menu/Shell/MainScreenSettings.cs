using Vantor.Interface;

namespace Zeph.Shell;

/// <summary>The controls of the port screen that services take over.</summary>
public sealed class MainScreenSettings : Component, ISceneSetting
{
    public required Button PlayButton { get; init; }
}
