using MessagePack;
using Quill.Referee.Effects;
using Quill.Serialization;

namespace Quill.Tests;

public class ProtocolTests
{
    static readonly MessageDataSerializer _Serializer = new();

    static readonly (object Record, string Bytes)[] _Encodings =
    [
        (new StartGameMessage(), "90"),
        (new FlareAbilityData(), "90"),
        (new ShootMessage(), "91 C0"),
        (new ShootData { ProjectileId = 5, IsFakeShot = true }, $"95 {Zero} {Zero} 00 05 C0"),
        (new HitMessageData { HitDamages = [], RelativeHit = true, DetonatedSector = 228, IsRicochet = true },
            $"9B {Zero} 00 00 00 00 00 90 C3 C0 CCE4 C3"),
        (new AbilityActivationData { AdditionalData = new LongHealAbilityData { HealAmount = 10, HealCount = 3, HealDuration = 1.5f } },
            "93 00 00 92 01 93 CA41200000 03 CA3FC00000"),
        (new AbilityActivationData { AdditionalData = new FlareAbilityData() }, "93 00 00 92 02 90"),
        (new AbilityActivationData { AdditionalData = new BranderAbilityData() }, "93 00 00 C0"),
        (new DamageableSnapshot { HealthAmount = 71.5f }, "95 C0 CA428F0000 C0 C0 C0"),
        (new PlayerLoadingStatusSnapshot { Id = "a", ShortPlayerId = 1 }, "93 A161 01 C0"),
        (new BotSnapshot { BotShortPlayerId = 2, OwnerShortPlayerId = AiConstant.NO_OWNER }, "92 02 CCE4"),
        (new TestGameModeSnapshotUpdate { SnapshotId = 3, Timestamp = -1, CheckpointsModeSnapshot = new() },
            "94 03 C0 FF DC0012" + string.Concat(Enumerable.Repeat("C0", 18))),
        (new TimeConfig { GameTime = 900 }, "91 CA44610000"),
        (new BaseWeaponInfo(), "9A 00 C0 00 00 CA00000000 CA00000000 C2 C0 00 00"),
        (new BaseVehicleInfo { Sockets = [] }, "98 00 C0 90 00 C0 00 00 CA00000000"),
    ];

    const string Zero = "93 CA00000000 CA00000000 CA00000000";

    [Fact]
    public void Records_are_written_byte_for_byte() => Assert.All(_Encodings, example =>
        Assert.Equal(example.Bytes.Replace(" ", ""), Convert.ToHexString(_Serializer.Serialize(example.Record))));

    [Fact]
    public void Readers_forgive_what_they_do_not_know_but_not_what_is_broken()
    {
        Assert.Equal(4, Read<DamageDataMessage>("97 01 02 03 04 05 A161 90").DamageAmount);
        Assert.Equal(0u, Read<DamageDataMessage>("91 01").VictimId);
        Assert.Null(Read<AbilityActivationData>("94 00 00 92 07 9101 05").AdditionalData);
        Assert.Contains("Invalid Union data was detected.", Failure<AbilityActivationData>("93 00 00 91 00"));
        Assert.Equal("typecode is null, struct not supported", Failure<ShootData>("91 C0"));
    }

    [Fact]
    public void Type_ids_follow_the_sorted_names_of_all_marked_messages()
    {
        var types = MessageIdHelper.MessageTypes;
        var marked = typeof(GameMessageAttribute).Assembly.GetTypes().Where(type => type.IsDefined(typeof(GameMessageAttribute), false));
        Assert.Equal(marked.ToHashSet(), types.ToHashSet());
        Assert.Equal(types.Take(6).OrderBy(type => type.Name, StringComparer.Ordinal), types.Take(6));
        Assert.Equal(types.Skip(6).OrderBy(type => type.Name, StringComparer.Ordinal), types.Skip(6));
        Assert.Equal(
            [1, 4, 5, 6, 7, 8, 9, 11, 12, 13, 14, 20, 23, 24, 25, 26, 30, 31, 32, 36],
            types.Where(type => type.IsAssignableTo(typeof(IPersistentMessage))).Select(_Serializer.GetMessageTypeId));
        Assert.Equal(41, _Serializer.GetMessageTypeId(typeof(UpdatePositionMessage)));
        Assert.Equal("9200C4029107", Convert.ToHexString(_Serializer.Pack(new DeliverySuccessfulMessage { MessageId = 7 })));
        Assert.Contains("not found", Assert.Throws<ArgumentException>(() => _Serializer.Pack(new HitDamage())).Message);
    }

    [Theory]
    [InlineData(63, false)]
    [InlineData(64, true)]
    public void An_envelope_is_compressed_from_64_bytes_on(int plainLength, bool compressed)
    {
        var message = new TutorialSpawnShipMessage { PlayerId = new string('x', plainLength - 7) };
        byte[] bytes = _Serializer.Pack(message);
        var reader = new MessagePackReader(bytes);
        if (compressed)
            Assert.Equal((99, 64), (reader.ReadExtensionFormatHeader().TypeCode, reader.ReadInt32()));
        else
            Assert.Equal((0x92, 63), (bytes[0], bytes.Length));
        Assert.True(_Serializer.TryUnpack(bytes, 100, out object? read));
        Assert.Equivalent(message, read);
    }

    [Fact]
    public void What_does_not_fit_is_not_unpacked()
    {
        byte[][] refused =
        [
            [], Hex("C0"), Hex("92 2A C40190"), Hex("92 FF C40190"), Hex("92 21 C0"), Hex("92 21 C401C0"), Hex("C7 06 63 D27FFFFFFF 00"),
            .. new object[]
            {
                new ShootMessage(),
                new ShootMessage { Data = new() { AttachedData = new byte[513] } },
                new PlayerLoaded { PlayerId = new string('x', 100_000) },
                new HitMessage { Data = new() { HitDamages = [null!] } },
                new HitMessage { Data = new() { HitDamages = [new() { DamageAmount = float.NaN }] } },
                new ApplyStatusEffectMessage { Data = new() { EffectId = "../Fire_1" } },
                new AddStatModificationMessage { ModificationType = StatModificationType.None },
            }.Select(_Serializer.Pack),
        ];
        Assert.All(refused, bytes => Assert.False(_Serializer.TryUnpack(bytes, GameMessageEnvelope.MaxClientMessageBytes, out _)));
    }

    [Fact]
    public void Every_report_of_a_hit_fits_into_one_datagram()
    {
        var random = new Random(1);
        HitMessageResponse Report(int victims) => new()
        {
            Data = new() { Position = new(1.1f, 2.2f, 3.3f), HitTimestamp = int.MaxValue, ProjectileId = uint.MaxValue, HitDamages = Victims(victims) },
        };
        List<HitDamage> Victims(int count) =>
            [.. Enumerable.Range(0, count).Select(_ => new HitDamage { VictimId = (uint)random.NextInt64(), DamageAmount = random.NextSingle() })];

        byte[] largest = _Serializer.Pack(Report(HitMessageData.MaxVictims));
        Assert.InRange(largest.Length, 0, Transport.StateBatch.MaxBytes);
        Assert.True(_Serializer.TryUnpack(largest, GameMessageEnvelope.MaxClientMessageBytes, out _));
        byte[] larger = _Serializer.Pack(Report(HitMessageData.MaxVictims + 1));
        Assert.False(_Serializer.TryUnpack(larger, GameMessageEnvelope.MaxClientMessageBytes, out _));
    }

    [Fact]
    public void An_id_comes_apart_into_what_it_was_made_of()
    {
        Assert.Equal(0x31120800u, GameEntityIdExtension.GenerateGameEntityId(3, 2, 1, 4, 1));
        Assert.Equal(0x31120800u, GameEntityIdExtension.GenerateMuzzleGameId(0x31120000, 1));
        const uint id = 0x31120805;
        Assert.Equal<uint[]>(
            [0x31100000u, 0x31000000, 0x31120000, 0x31120800], [id.GetPawnId(), id.GetSquadronId(), id.GetWeaponId(), id.GetMuzzleId()]);
        Assert.Equal<byte[]>(
            [3, 2, 1, 4, 1],
            [id.GetShortPlayerId(), id.GetGroupNumber(), id.GetNumberInGroup(), id.GetNumberOfGun(), id.GetNumberOfMuzzle()]);
    }

    [Theory]
    [InlineData(0xFFFFFFFF, 0x80000000)]
    [InlineData(0x80000000, 0x80000001)]
    [InlineData(0x7FFFFFFFu, 0u)]
    [InlineData(0u, 1u)]
    public void Modification_ids_stay_in_their_half(uint last, uint next)
    {
        var id = new StatModificationId(last);
        Assert.Equal(next, (uint)(id.IsNetwork ? id.GetNextNetworkId() : id.GetNextLocalId()));
    }

    [Theory]
    [InlineData("Sink_12", "Sink", StatusEffectType.Sink, 12)]
    [InlineData("fire", "fire", StatusEffectType.Fire, 0)]
    [InlineData("Sink_x", "Sink", StatusEffectType.Sink, 0)]
    [InlineData("_4", "_4", StatusEffectType.None, 0)]
    public void An_effect_id_names_kind_and_sector(string id, string name, StatusEffectType type, int sector) =>
        Assert.Equal((name, type, sector), (id.GetStatusEffectName(), id.GetStatusEffectType(), id.GetStatusEffectSector()));

    static byte[] Hex(string bytes) => Convert.FromHexString(bytes.Replace(" ", ""));

    static T Read<T>(string bytes) => (T)SerializationExtensions.DeserializeNonGeneric(typeof(T), Hex(bytes))!;

    static string Failure<T>(string bytes) =>
        Assert.Throws<MessagePackSerializationException>(() => Read<T>(bytes)).GetBaseException().Message;
}
