/*
 * Runs a ChatHub on a LiteNetLib transport. The constructor connects the transport's events to the
 * hub and starts a thread that repeats Turn until Dispose sets _IsStopping. Each peer carries its
 * ChatSession in Tag: it is put there on connecting, and WithSession fetches it for received
 * packets and for the disconnection. The hub answers through Line, which wraps the peer.
 */
using System.Diagnostics;
using LiteNetLib;
using LiteNetLib.Utils;
using Quill.Hosting;
using Quill.Net;
using TamberLib.Remote.Chat;

namespace Quill.Chat;

/// <summary>Carries a <see cref="ChatHub"/>'s packets over UDP. One thread does everything, so no queue of packets can grow.</summary>
public sealed class ChatServer : IDisposable
{
    const int MaxConnections = 2000, MillisecondsBetweenPolls = 5, MillisecondsOfSilence = 15_000, DatagramsAPoll = 1024;

    /// <summary>A client with this many waiting packets is not reading them.</summary>
    const int MaxBacklog = 1000;

    /// <summary>
    /// Compared as bytes: decoding a stranger's bytes as text can throw, and the transport keeps an unanswered request for ever.
    /// </summary>
    static readonly byte[] _Greeting = NetDataWriter.FromString(Consts.ChatAppId).CopyData();

    readonly NetManager _Net;
    readonly ChatHub _Hub;
    readonly Thread _Thread;
    volatile bool _IsStopping;

    public ChatServer(ServerSetup setup)
    {
        _Hub = new ChatHub(setup.Tickets, setup.Time);
        QuietNetLogger.Install();
        var listener = new EventBasedNetListener();
        listener.ConnectionRequestEvent += OnRequest;
        listener.PeerConnectedEvent += peer => peer.Tag = _Hub.Open(new Line(peer));
        listener.PeerDisconnectedEvent += (peer, _) => WithSession(peer, _Hub.Close);
        // The span points into the reader, which AutoRecycle takes back after the handler, so the
        // hub must be done with it when Receive returns.
        listener.NetworkReceiveEvent += (peer, reader, _, _) =>
            WithSession(peer, session => _Hub.Receive(session, reader.GetRemainingBytesSpan()));

        _Net = new NetManager(listener)
        {
            AutoRecycle = true,
            MaxFragmentsCount = Consts.MaxFragments,
            MaxPacketPerManualReceive = DatagramsAPoll,
            DisconnectTimeout = MillisecondsOfSilence,
        };
        setup.Open(_Net, setup.Address.ChatPort);
        _Thread = new Thread(Run) { Name = "Chat", IsBackground = true };
        // Started last, since the thread uses _Net and _Hub from here on.
        _Thread.Start();
    }

    public void Dispose()
    {
        _IsStopping = true;
        // Waits until the thread has stopped the transport, so Dispose must not be called on that
        // thread.
        _Thread.Join();
    }

    static void WithSession(NetPeer peer, Action<ChatSession> action)
    {
        try
        {
            if (peer.Tag is ChatSession session)
                action(session);
        }
        catch (Exception exception)
        {
            // A failure costs this one client the connection; the loop goes on for the others.
            Log.Once("Chat", exception);
            peer.Disconnect();
        }
    }

    void OnRequest(ConnectionRequest request)
    {
        // The greeting only selects the application. Who the player is gets settled later, at the
        // hub's login.
        if (_Net.ConnectedPeersCount < MaxConnections && request.Data.GetRemainingBytesSpan().SequenceEqual(_Greeting))
            request.Accept();
        else
            request.RejectForce([0]);
    }

    void Run()
    {
        long last = Stopwatch.GetTimestamp();
        while (!_IsStopping)
        {
            long now = Stopwatch.GetTimestamp();
            Turn(Stopwatch.GetElapsedTime(last, now));
            last = now;
            Thread.Sleep(MillisecondsBetweenPolls);
        }
        _Net.Stop(sendDisconnectMessages: true);
    }

    /// <summary>An unhandled exception on this thread would end the whole process, including its battles.</summary>
    void Turn(TimeSpan passed)
    {
        try
        {
            // Polling hands received packets to the hub, then Tick closes sessions and announces
            // changes. The update comes last, so that it can send the resulting answers in the
            // same pass.
            _Net.PollEvents();
            _Hub.Tick();
            _Net.ManualUpdate((float)passed.TotalMilliseconds);
        }
        catch (Exception exception)
        {
            Log.Once("Chat", exception);
        }
    }

    sealed class Line(NetPeer peer) : IChatLine
    {
        /// <summary>
        /// Looks at the reliable ordered queue of channel 0, so the limit works only while Send's
        /// delivery method fills that queue. From 1001 waiting packets on, ChatSession.Send
        /// dismisses the client.
        /// </summary>
        public bool IsJammed => peer.GetPacketsCountInReliableQueue(0, ordered: true) > MaxBacklog;

        public void Send(byte[] packet) => peer.Send(packet, Consts.DefaultDeliveryMethod);

        public void HangUp() => peer.Disconnect();
    }
}
