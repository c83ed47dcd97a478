using System.Globalization;
using System.Text.Json;
using Vantor.Web;

namespace Zeph.Shop;

/// <summary>How the shop talks to its servers: questions in the address, responses in JSON.</summary>
static class WebQuery
{
    static readonly JsonSerializerOptions _SnakeCase = new() { PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower };

    /// <summary>One parameter of a query, escaped so that no value can pass for another key.</summary>
    public static string Pair(string key, object value) =>
        $"{key}={Uri.EscapeDataString(value is bool flag ? Flag(flag) : Convert.ToString(value, CultureInfo.InvariantCulture)!)}";

    /// <summary>Null if the request has failed or the response has another form.</summary>
    public static T? Read<T>(WebResponse response) where T : class
    {
        try
        {
            return response.IsSuccess ? JsonSerializer.Deserialize<T>(response.Body, _SnakeCase) : null;
        }
        catch (JsonException exception)
        {
            Log.Warning($"The response is not a {typeof(T).Name}: {exception.Message}");
            return null;
        }
    }

    static string Flag(bool flag) => flag ? "true" : "false";
}
