using Vantor.Drawing;
using Zeph.Presentation.Aircraft;
using Zeph.Presentation.VFX;

namespace Zeph.Presentation.Registration;

public sealed class RegisterAirFlowView : ModelRegistration
{
    protected override void OnCreated() => Root?.Get<AirFlowView>()?.Flows = Below<AirFlowEffect>();
}

public sealed class RegisterAirplaneEngineView : ModelRegistration
{
    protected override void OnCreated() => Root?.Get<AirplaneEnginesView>()?.Engines = Below<AirplaneEngineEffect>();
}

public sealed class RegisterHungerView : ModelRegistration
{
    public required SceneObject ViewRoot;
    public required Renderer _TrossRenderer;

    protected override void OnCreated() => Above<HelicopterHungerView>()?.Load = (ViewRoot, _TrossRenderer);
}

public sealed class RegisterLauncherHelicopterRotarView : ModelRegistration
{
    public required List<RotorViewContainer> _Rotors;

    protected override void OnCreated() =>
        (Root?.Get<LauncherHelicopterRotarView>() ?? Above<LauncherHelicopterRotarView>())?.RegisterRoots(_Rotors);
}
