namespace Zeph.Presentation;

/// <summary>Hit-effect records per weapon.</summary>
[NotBuilt]
public sealed class WeaponHitEffectInfoService;
