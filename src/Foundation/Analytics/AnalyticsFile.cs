using System.Buffers;
using System.Text.Json;
using System.Threading.Channels;
using System.Threading.Tasks;

namespace Zeph.Analytics;

public enum AnalyticsRecordKind { Event, UserProperty, UserId, Revenue }

/// <summary>One line of the file. Another thread reads the values, so they must be immutable.</summary>
public sealed record AnalyticsRecord(
    DateTime Time, string Sink, AnalyticsRecordKind Kind, string Name, (string Key, object? Value)[] Values);

/// <summary>The newest records as lines of JSON, written by a worker. Until it is opened, records wait in memory.</summary>
public sealed class AnalyticsFile(string path, int maxBytes) : IDisposable
{
    const int MaxWaiting = 4096;
    const byte LineEnd = (byte)'\n';

    readonly Channel<AnalyticsRecord> _Waiting = Channel.CreateBounded<AnalyticsRecord>(MaxWaiting);
    Task? _Writing;

    public bool IsOpen => _Writing is not null;

    /// <summary>Never waits: a record for which there is no room is dropped.</summary>
    public void Add(AnalyticsRecord record) => _Waiting.Writer.TryWrite(record);

    public void Open() => _Writing ??= Task.Run(WriteAsRecordsCome);

    /// <summary>Returns when everything has been written. Leaves nothing behind if the file was never opened.</summary>
    public void Dispose()
    {
        _Waiting.Writer.TryComplete();
        _Writing?.Wait();
    }

    async Task WriteAsRecordsCome()
    {
        var lines = new ArrayBufferWriter<byte>();
        try
        {
            while (await _Waiting.Reader.WaitToReadAsync())
            {
                while (_Waiting.Reader.TryRead(out var record))
                    Format(record, lines);
                Append(lines.WrittenSpan);
                lines.ResetWrittenCount();
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            _Waiting.Writer.TryComplete();
            Log.Warning($"{path} cannot be written, so nothing more is counted in this run: {exception.Message}");
        }
    }

    void Append(ReadOnlySpan<byte> lines)
    {
        var file = new FileInfo(path);
        if ((file.Exists ? file.Length : 0) + lines.Length <= maxBytes)
        {
            File.AppendAllBytes(path, lines);
            return;
        }

        byte[] all = [.. file.Exists ? File.ReadAllBytes(path) : [], .. lines];
        int firstKept = Array.IndexOf(all, LineEnd, all.Length - 1 - maxBytes / 2) + 1;
        SafeFile.WriteBytes(path, all[firstKept..]);
    }

    static void Format(AnalyticsRecord record, ArrayBufferWriter<byte> lines)
    {
        using (var json = new Utf8JsonWriter(lines))
        {
            json.WriteStartObject();
            json.WriteString("time", record.Time);
            json.WriteString("sink", record.Sink);
            json.WriteString("kind", record.Kind.ToString());
            json.WriteString("name", record.Name);
            json.WriteStartObject("values");
            foreach (var (key, value) in record.Values)
                WriteValue(json, key, value);
            json.WriteEndObject();
            json.WriteEndObject();
        }

        lines.Write([LineEnd]);
    }

    static void WriteValue(Utf8JsonWriter json, string key, object? value)
    {
        switch (value)
        {
            case bool flag:
                json.WriteBoolean(key, flag);
                break;
            case int or long or decimal:
                json.WriteNumber(key, Convert.ToDecimal(value));
                break;
            case float number when float.IsFinite(number):
                json.WriteNumber(key, number);
                break;
            case double number when double.IsFinite(number):
                json.WriteNumber(key, number);
                break;
            default:
                json.WriteString(key, value?.ToString());
                break;
        }
    }
}
