namespace Vantor;

/// <summary>Raises events so that a subscriber that throws is logged and the others are still called.</summary>
public static class EventExtensions
{
    public static void RaiseEach(this Action? subscribers)
    {
        foreach (var subscriber in Delegate.EnumerateInvocationList(subscribers))
        {
            try
            {
                subscriber();
            }
            catch (Exception exception)
            {
                Report(subscriber, exception);
            }
        }
    }

    public static void RaiseEach<T>(this Action<T>? subscribers, T value)
    {
        foreach (var subscriber in Delegate.EnumerateInvocationList(subscribers))
        {
            try
            {
                subscriber(value);
            }
            catch (Exception exception)
            {
                Report(subscriber, exception);
            }
        }
    }

    static void Report(Delegate subscriber, Exception exception) =>
        Log.Once($"{subscriber.Method.DeclaringType?.FullName}.{subscriber.Method.Name}", exception);
}
