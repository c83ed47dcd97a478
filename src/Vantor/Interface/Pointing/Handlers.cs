namespace Vantor.Interface;

/// <summary>Finds and calls the components that handle an event; one that throws is logged and the others still run.</summary>
static class Handlers
{
    public static SceneObject? Nearest<T>(Transform? from) where T : class
    {
        for (var transform = from; transform is not null; transform = transform.Parent)
        {
            if (First<T>(transform.Object) is not null)
                return transform.Object;
        }

        return null;
    }

    public static T? First<T>(SceneObject? owner) where T : class
    {
        for (int i = 0; owner is not null && i < owner.Components.Count; i++)
        {
            if (owner.Components[i] is T handler and Component { Enabled: true })
                return handler;
        }

        return null;
    }

    public static void Send<T, TEvent>(SceneObject? owner, TEvent what, Action<T, TEvent> call) where T : class
    {
        for (int i = 0; owner.IsAlive() && i < owner.Components.Count; i++)
        {
            if (owner.Components[i] is T handler and Component { Enabled: true })
                Call(handler, what, call);
        }
    }

    public static void Call<T, TEvent>(T handler, TEvent what, Action<T, TEvent> call) where T : class
    {
        try
        {
            call(handler, what);
        }
        catch (Exception exception)
        {
            Log.Error($"{handler}", exception);
        }
    }
}
