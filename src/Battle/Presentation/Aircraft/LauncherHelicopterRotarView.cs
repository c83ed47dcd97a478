using Vantor.Entities;
using Zeph.Weapons;

namespace Zeph.Presentation.Aircraft;

/// <summary>The helicopter on deck runs its rotors up while its launcher is selected.</summary>
public sealed class LauncherHelicopterRotarView : ViewPart
{
    const float SecondsToFullSpin = 1.5f;

    Rotors? _Rotors;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _Rotors = Object.Find<Rotors>(Scope.Descendants, inactiveToo: true);
    }

    public override void UpdateView(World world, Entity entity)
    {
        float wanted = world.IsEnabled<SelectedWeaponTag>(entity) ? 1 : 0;
        _Rotors?.Spin = Maths.MoveTowards(_Rotors.Spin, wanted, App.Clock.DeltaTime / SecondsToFullSpin);
    }
}
