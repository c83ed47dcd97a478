namespace Zeph.Weapons;

/// <summary>Keeps the count of ammunition.</summary>
[NotBuilt]
public interface IAmmunitionService;
