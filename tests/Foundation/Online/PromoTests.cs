using MessagePack;
using Quill.Online.Backend;
using TamberLib.Online.Backend;
using TamberLib.Remote.Backend;
using VantorDI;

namespace Zeph.Tests.Online;

public class PromoTests
{
    [Theory]
    [InlineData("", "NO_PROMO")]
    [InlineData("SPENT", "ALREADY")]
    [InlineData("FAIRWINDS", "give 50 gold, ACTIVATED")]
    public void Only_an_activated_code_runs_its_command_and_none_reaches_the_log(string code, string expected)
    {
        using var log = new StrictLog();
        var service = new Promotions();
        new Container().RegisterInstance<RequestQueue>(new Backend()).Inject(service);

        service.UsePromocode(code, outcome => service.Done += outcome);

        Assert.Equal(expected, service.Done);
        Assert.DoesNotContain(log.Entries, entry => entry.Message.Contains(code));
    }

    sealed class Promotions : PromoServiceBase
    {
        public string Done { get; set; } = "";

        protected override void ProcessPromocodeCommand(string? function, string? parameter, string? promocode) =>
            Done += $"{function} {parameter}, ";
    }

    sealed class Backend : RequestQueue
    {
        public override RequestQueueItem? SendRequest(
            string method, Request header, Action<Response, DataCollection> onComplete, byte[]? data, byte[]? state, bool async)
        {
            var outcome = header.UsePromo?.Promo == "FAIRWINDS" ? PromoCodeResponseCode.ACTIVATED : PromoCodeResponseCode.ALREADY;
            var answer = new UsePromoResponse { PromoResponseCode = outcome, Function = "give", Parameter = "50 gold" };
            onComplete(new Response(), new DataCollection { Data = MessagePackSerializer.Serialize(answer) });
            return null;
        }
    }
}
