namespace TQ;

/// <summary>The arguments of one dispatch. As a struct it costs nothing until it has to wait in a queue.</summary>
interface IEventCall
{
    /// <exception cref="InvalidCastException">The handlers take other arguments.</exception>
    void Invoke(Delegate chain);
}

readonly struct EventCall : IEventCall
{
    public void Invoke(Delegate chain) => ((EventDelegate)chain)();
}

readonly struct EventCall<T>(T a) : IEventCall
{
    public void Invoke(Delegate chain) => ((EventDelegate<T>)chain)(a);
}

readonly struct EventCall<T1, T2>(T1 a, T2 b) : IEventCall
{
    public void Invoke(Delegate chain) => ((EventDelegate<T1, T2>)chain)(a, b);
}

readonly struct EventCall<T1, T2, T3>(T1 a, T2 b, T3 c) : IEventCall
{
    public void Invoke(Delegate chain) => ((EventDelegate<T1, T2, T3>)chain)(a, b, c);
}

readonly struct EventCall<T1, T2, T3, T4>(T1 a, T2 b, T3 c, T4 d) : IEventCall
{
    public void Invoke(Delegate chain) => ((EventDelegate<T1, T2, T3, T4>)chain)(a, b, c, d);
}
