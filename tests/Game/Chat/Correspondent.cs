/*
 * Puts a second chat client beside a booted game, both on the same test servers. The client is
 * updated by the game's Frame event, so a wait has to go through the game's WaitFor, which keeps
 * both ends moving. RichGame boots a game that is already in the main channel; a Correspondent is
 * then built on it, speaks with Say and collects what reaches it in Heard.
 */
using System.Text;
using Quill.Composition;
using Quill.Tests;
using TamberLib.Online.Chat;
using TamberLib.Remote.Chat;
using Zeph.Online;
using Zeph.Online.Backend;
using Zeph.Online.Chat;
using Zeph.Startup;
using Zeph.Tests.Port;

namespace Zeph.Tests.Chat;

/// <summary>Another player in the chat, without their own game. They run on the frames of the tested game.</summary>
public sealed class Correspondent
{
    readonly BootedGame _Game;

    public Correspondent(BootedGame game, TestServers servers, string name, bool isModerator = false)
    {
        _Game = game;
        game.App.Frame += Client.Update;
        game.App.Quitting += Client.Dispose;
        // Both handlers are attached before Connect, so nothing that arrives while joining is
        // missing from Heard.
        Client.OnReceiveChannelMessage += (message, _) => Heard.Add(message);
        Client.OnReceivePrivateMessage += (message, _) => Heard.Add(message);
        Client.Init(name, ChatMetadata.Write(new ChatPlayerMeta { Level = 12 }), servers.Address.Host, servers.Address.ChatPort);
        Client.Connect(ChannelNames.MainChannel, Encoding.UTF8.GetBytes(servers.Tickets.Issue(Id, isModerator ? long.MaxValue : 0)));
        Client.JoinChannel(ChannelNames.ReportChannel);
        Client.JoinChannel(ChannelNames.PlayerRewardChannel);
        // The main channel goes with Connect and is not counted here: the 2 are the report and
        // reward channels.
        game.WaitFor(() => Client.ExtraChannels.Length == 2);
    }

    public Guid Id { get; } = Guid.NewGuid();
    public ChatClientSkerry Client { get; } = new(TimeProvider.System);
    public List<ChatMessage> Heard { get; } = [];

    /// <summary>A game whose player owns everything. No backend would accept such a profile, so only its chat is online.</summary>
    public static BootedGame RichGame(TestServers servers)
    {
        var game = new BootedGame(new StartOptions(FirstContext.Menu), next =>
        {
            FilledProfile.Fill(next);
            // The callback runs before each startup task, but the session is registered just
            // before this one.
            if (next is not BanWorldInitTask)
                return;
            string ticket = servers.Tickets.Issue(CompositionRoot.Container.Require<AccountInfoService>().PlayerIdGuid);
            CompositionRoot.Container.RegisterInstance(new OnlineSession(servers.Address) { Ticket = ticket });
        }, new AppOptions { Date = PortStops.Date }).CloseWindows();
        game.WaitFor(() => game.Get<ChatService>().IsJoined(ChannelNames.MainChannel));
        return game;
    }

    /// <summary>Returns when the game has received it.</summary>
    public void Say(string text, string channel = ChannelNames.MainChannel, Guid to = default)
    {
        Client.SendChatMessage(channel, text, metadata: ChatMessageHelper.EncodeMessage(Id, to));
        var chat = _Game.Get<ChatService>();
        // Matches by text and sender, so a text repeated in the same channel is found at once in
        // the older message.
        _Game.WaitFor(() => chat.GetChannelChatHistory(channel).Any(message => message.MessageText == text && message.FromPlayerId == Id));
        _Game.App.Step();
    }
}
