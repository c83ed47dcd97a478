using System.Collections;
using System.Reflection;
using Quill.Messaging;
using Quill.Protocol.Messages;
using Quill.Protocol.Snapshots;
using static Quill.Demo.SampleBattle;

namespace Quill.Tests;

/// <summary>What a hostile client might send: noise, damaged packets, and messages of every type with wild contents.</summary>
public sealed class MessageMangler(int seed, int attacker, int players)
{
    static readonly float[] _Floats = [0, 1, 30, -30, 1e6f, float.MaxValue, float.MinValue, float.NaN, float.PositiveInfinity];
    static readonly Func<int, uint>[] _Things = [Ship, Gun, Torpedoes, Repair, AirSquadron, LandingSquadron];
    static readonly Dictionary<Type, FieldInfo[]> _Fields = typeof(ShootData).Assembly.GetTypes()
        .ToDictionary(type => type, type => type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic));

    readonly Random _Random = new(seed);
    readonly MessageDataSerializer _Serializer = new();
    int _LastId;

    public byte[] Next()
    {
        int roll = _Random.Next(10);
        if (roll == 0)
            return Noise(_Random.Next(80));

        object message = Record(Pick(MessageIdHelper.MessageTypes));
        if (message is IPersistentMessage persistent && roll > 1)
            persistent.Id = ++_LastId;
        byte[] bytes = _Serializer.Pack(message);
        if (roll < 7)
            return bytes;

        for (int damage = _Random.Next(1, 4); damage > 0; damage--)
            bytes[_Random.Next(bytes.Length)] = (byte)_Random.Next(256);
        return roll == 9 ? bytes[.._Random.Next(bytes.Length + 1)] : bytes;
    }

    object Record(Type type)
    {
        object record = Activator.CreateInstance(type)!;
        foreach (var field in _Fields[type])
            field.SetValue(record, Value(field.FieldType));
        return record;
    }

    object? Value(Type type) => type switch
    {
        _ when Nullable.GetUnderlyingType(type) is { } inner => _Random.Next(3) == 0 ? null : Value(inner),
        { IsValueType: false } when _Random.Next(20) == 0 => null,
        { IsEnum: true } => Enum.ToObject(type, _Random.Next(12)),
        _ when type == typeof(uint) => Id(),
        _ when type == typeof(int) =>
            Pick([_Random.Next(int.MinValue, int.MaxValue), Clock.Current.TickCount + _Random.Next(-999, 70_000), 3]),
        _ when type == typeof(long) => _Random.NextInt64(),
        _ when type == typeof(byte) => (byte)Pick([attacker, attacker, _Random.Next(4), _Random.Next(256)]),
        _ when type == typeof(bool) => _Random.Next(2) == 0,
        _ when type == typeof(float) => Pick(_Floats),
        _ when type == typeof(string) => _Random.Next(3) == 0 ? UserId(_Random.Next(players + 1)) : $"Fire_{_Random.Next()}",
        _ when type == typeof(byte[]) => Noise(_Random.Next(50) == 0 ? 600 : 8),
        _ when type == typeof(IAbilityData) => Record(typeof(LongHealAbilityData)),
        _ when type == typeof(TestGameModeSnapshot) => new TestGameModeSnapshot(),
        { IsGenericType: true } => List(type),
        _ => Record(type),
    };

    IList List(Type type)
    {
        var list = (IList)Activator.CreateInstance(type)!;
        for (int count = _Random.Next(3); count > 0; count--)
            list.Add(Value(type.GenericTypeArguments[0]));
        return list;
    }

    uint Id()
    {
        uint thing = Pick(_Things)(_Random.Next(2) == 0 ? attacker : _Random.Next(players));
        return _Random.Next(6) switch
        {
            0 => (uint)_Random.NextInt64(),
            1 or 2 => thing + (uint)_Random.Next(1 << 15),
            3 => Member(thing, 1),
            _ => thing,
        };
    }

    byte[] Noise(int length)
    {
        byte[] bytes = new byte[length];
        _Random.NextBytes(bytes);
        return bytes;
    }

    T Pick<T>(IReadOnlyList<T> items) => items[_Random.Next(items.Count)];
}
