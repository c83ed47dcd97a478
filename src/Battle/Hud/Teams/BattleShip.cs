using Quill.Protocol.Configs;
using Zeph.Hud.Widgets;

namespace Zeph.Hud.Teams;

/// <summary>A ship of the battle, as the strip at the top and the board of teams list it.</summary>
public sealed record BattleShip(uint GameId, Entity Entity, Side Side, string ItemId, BasePlayerInfo Captain);
