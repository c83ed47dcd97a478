namespace Zeph.Contexts;

/// <summary>The scenes of the game; the name of a member is the name of its scene.</summary>
public enum Scenes
{
    None = 0,
    Loading = 1,
    StartShip = 2,
    Menu = 3,
    Matchmaking = 4,
    TutorialMap = 5,
    map_0_start_battle = 6,
    map_1_archipelago = 7,
    map_2_coastal = 8,
    map_3_nordic = 9,
    VFX_Development = 10,
    Tutorial = 11,
    TutorialPW = 12,
}
