/*
 * Requests the routing document from the session's server, one attempt at a time, and registers a
 * StaticRoutingData in the container whatever happens. An answer that fails or cannot be parsed
 * leads to the next attempt; once a document is parsed, the loop ends and its server list is
 * checked. Without a server, no request is made and the default has an empty list.
 */
using System.Collections;
using System.Text.Json;
using Quill.Hosting;
using Vantor.Web;

namespace Zeph.Online.Backend;

/// <summary>Fetches the document that lists the content servers. It never fails: without a usable document, a default is used.</summary>
public sealed class FetchStaticRoutingData : FiberTask
{
    const int MaxBytes = 16 * 1024;

    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly StaticRoutingSettings _Settings = null!;
    [Dependency] readonly OnlineSession _Session = null!;

    protected override IEnumerator RoutineTask()
    {
        var web = _Session.Server?.Web;
        StaticRoutingData? data = null;
        // The first attempt is not a retry: a RetryCount of 2 allows up to three requests.
        for (int attempt = 0; web is not null && data is null && attempt <= _Settings.RetryCount; attempt++)
        {
            string address = new Uri(web, _Settings.RoutingServerURL).AbsoluteUri;
            var request = WebRequest.Get(address, TimeSpan.FromSeconds(_Settings.RoutingRequestTimout), MaxBytes);
            yield return request;
            if (request.Result is { IsSuccess: true, Body: var body })
                data = ExtractResponseData(body);
            else
                Log.Warning("Failed to fetch static routing data:" + request.Result.Problem);
        }

        // One bad entry rejects the whole list, and so does an empty or missing list. Such a
        // document is not requested again; the default replaces it.
        bool isUsable = data?.Servers is { Count: > 0 } servers && servers.TrueForAll(IsWebAddress);
        _Container.RegisterInstance(isUsable ? data! : new StaticRoutingData
        {
            ConfigurationName = "DEFAULT",
            Geo = "-",
            IP = "0.0.0.0",
            Servers = web is null ? [] : [new Uri(web, _Settings.DefaultServer).ToString()],
        });
    }

    static bool IsWebAddress(string text) => Uri.TryCreate(text, UriKind.Absolute, out var address) && address.Scheme is "http" or "https";

    static StaticRoutingData? ExtractResponseData(byte[] body)
    {
        try
        {
            return JsonSerializer.Deserialize<StaticRoutingData>(body);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
