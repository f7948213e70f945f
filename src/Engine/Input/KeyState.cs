namespace Engine;

/// <summary>Which keys are down, and who hears them.</summary>
sealed class KeyState
{
    readonly HashSet<Key> _held = [], _pressed = [];
    IKeyboard? _keyboard, _firstHearer;

    public IKeyboard? Keyboard
    {
        get => _keyboard;
        set
        {
            if (_keyboard == value)
                return;
            var former = _keyboard;
            _keyboard = value;
            if (former is not null)
                Isolated.Raise(former.OnKeyboardLost);
        }
    }

    public bool WentDown(Key key) => _keyboard is null && _pressed.Contains(key);

    public bool IsDown(Key key) => _keyboard is null && _held.Contains(key);

    public void Press(KeyPress press)
    {
        if (press.Key == Key.None)
            return;
        // Whoever gets the keyboard while a key is held did not ask for that key.
        if (!press.Repeats)
            _firstHearer = _keyboard;
        if (_keyboard is not null && _keyboard == _firstHearer)
            _keyboard.OnKey(press);
        else if (_keyboard is null && !press.Repeats && _held.Add(press.Key))
            _pressed.Add(press.Key);
    }

    public void Release(Key key) => _held.Remove(key);

    public void ReleaseAll() => _held.Clear();

    public void EndFrame() => _pressed.Clear();
}
