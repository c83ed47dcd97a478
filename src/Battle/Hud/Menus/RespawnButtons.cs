/*
 * Two buttons each send one message to the room, and nothing here changes the battle itself. Their
 * panel is shown and hidden with the overlay, which is checked every frame.
 */
using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using Zeph.Localization;
using Zeph.Net;
using Zeph.UI;

namespace Zeph.Hud.Menus;

/// <summary>Beside the developers' overlay: buttons that ask the room for sunk ships. Only a room for debugging obeys them.</summary>
public sealed class RespawnButtons : ScreenWidget
{
    [Dependency] readonly IMessageSender _MessageSender = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;

    readonly UIPanel _Panel;

    public RespawnButtons(UIPanel panel)
    {
        panel.Row(12).At(Anchor.Bottom, 0, 300).Add(this);
        _Panel = panel;
        // Neither button takes part in navigation, so moving the selection through the interface
        // does not land on them.
        this.Button("", Respawn, height: 46).Says("Game/Debug/Respawn").Navigable = false;
        this.Button("", RespawnBots, height: 46).Says("Game/Debug/RespawnBots").Navigable = false;
    }

    protected override void OnFirstFrame() => Connect();

    protected override void OnFrame() => _Panel.SetActive(Layer.Overlay.IsOpen);

    /// <summary>
    /// The player's id is read at the click, not when the button is built. The message for the bots
    /// carries no id.
    /// </summary>
    void Respawn() =>
        _MessageSender.SendMessage(new RespawnMessage { ShortPlayerId = _PlayerIdsService.LocalShortPlayerId }, reliable: true);

    void RespawnBots() => _MessageSender.SendMessage(new RespawnAllBotsMessage(), reliable: true);
}
