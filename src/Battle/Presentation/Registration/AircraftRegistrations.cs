/*
 * Hands the effects found below an aircraft model to the matching part on the root, whose list is
 * replaced; without that part, no search is made.
 */
using Zeph.Presentation.Aircraft;
using Zeph.Presentation.VFX;

namespace Zeph.Presentation.Registration;

public sealed class RegisterAirFlowView : ModelRegistration
{
    protected override void OnCreated() => Root?.Get<AirFlowView>()?.Flows = FindAllBelow<AirFlowEffect>();
}

public sealed class RegisterAirplaneEngineView : ModelRegistration
{
    protected override void OnCreated() => Root?.Get<AirplaneEnginesView>()?.Engines = FindAllBelow<AirplaneEngineEffect>();
}
