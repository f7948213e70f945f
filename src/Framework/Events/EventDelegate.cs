namespace TQ;

public delegate void EventDelegate();

public delegate void EventDelegate<T>(T a);

public delegate void EventDelegate<T1, T2>(T1 a, T2 b);

public delegate void EventDelegate<T1, T2, T3>(T1 a, T2 b, T3 c);

public delegate void EventDelegate<T1, T2, T3, T4>(T1 a, T2 b, T3 c, T4 d);
