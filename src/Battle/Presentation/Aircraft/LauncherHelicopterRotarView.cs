using Zeph.Weapons;

namespace Zeph.Presentation.Aircraft;

/// <summary>The helicopter on deck spreads its blades and runs its rotors up while its launcher is selected, and folds them afterwards.</summary>
public sealed class LauncherHelicopterRotarView : ViewPart
{
    const float SecondsToSpread = 1, SecondsToFullSpin = 1.5f;

    Rotors? _Rotors;
    FoldingBlades? _Blades;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _Rotors = Object.Find<Rotors>(Scope.Descendants, inactiveToo: true);
        _Blades = _Rotors?.Object.Get<FoldingBlades>();
    }

    public override void UpdateView(World world, Entity entity)
    {
        if (_Rotors is null || _Blades is null)
            return;

        float wanted = world.IsEnabled<SelectedWeaponTag>(entity) ? 1 : 0;
        if (_Rotors.Spin == 0)
            _Blades.Spread = Maths.MoveTowards(_Blades.Spread, wanted, App.Clock.DeltaTime / SecondsToSpread);
        if (_Blades.Spread == 1)
            _Rotors.Spin = Maths.MoveTowards(_Rotors.Spin, wanted, App.Clock.DeltaTime / SecondsToFullSpin);
    }
}
