using System.Drawing;
using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class TextField
{
    /// <summary>
    /// Hangs beside the field while the player writes: hears the keys, follows the finger, marks caret and selection. At other
    /// times there is nobody here to take a drag, so it scrolls the list that the field lies in.
    /// </summary>
    sealed class Editing : Component, IKeyboard, IPointerDown, IDrag
    {
        /// <summary>In seconds: how long the caret is on, and then off; how soon a second click follows the first.</summary>
        const double Blink = 0.5, DoubleClick = 0.4;

        static readonly SKPaint _mark = new() { IsAntialias = true };

        /// <summary>What undo and redo bring back, the next one on top.</summary>
        readonly Stack<(string Value, int Caret)> _before = [], _after = [];

        TextField _field = null!;
        TextPlaces? _places;

        /// <summary>What is selected lies between them.</summary>
        int _anchor, _caret;

        /// <summary>Unfinished letters of an input method. They are shown at the caret and no part of the value.</summary>
        string _composed = "";
        int _composedCaret;
        double _moved, _clicked;
        int _clicks = 1;
        int? _finger;
        bool _isLit, _isAway;

        /// <summary>Whether a letter that is deleted now (true) or typed (false) still belongs to the last step of undo.</summary>
        bool? _deletes;

        /// <inheritdoc cref="TextField.Scroll"/>
        public SKPoint Scroll { get; private set; }

        RectangleF? IKeyboard.Caret
        {
            get
            {
                var (rect, caret) = (_field.text.Node.Rect!, GetCaret());
                var place = new Vector2(rect.Area.Left + caret.Left + Scroll.X, rect.Area.Bottom - caret.Bottom - Scroll.Y);
                var (low, high) = (rect.ToScreen(place), rect.ToScreen(place + new Vector2(0, caret.Height)));
                return new RectangleF(low.X, low.Y, high.X - low.X, high.Y - low.Y);
            }
        }

        TextPlaces Places
        {
            get
            {
                var lines = _field.text.GetLines();
                return _places?.Lines == lines ? _places : _places = new TextPlaces(lines);
            }
        }

        int Start => Math.Min(_anchor, _caret);

        int End => Math.Max(_anchor, _caret);

        protected internal override void OnWake()
        {
            _field = Get<TextField>()!;
            _caret = _field.Value.Length;
            _anchor = _field.lines > 1 ? _caret : 0;
            _clicked = RealClock.Now;
            Refresh();
        }

        protected internal override void OnEnable() => Input.FingerDown += LeaveIfElsewhere;

        protected internal override void OnDisable() => Input.FingerDown -= LeaveIfElsewhere;

        /// <summary>The copy of a field is not being written in.</summary>
        protected internal override void OnCloned(Component original) => Destroy();

        protected internal override void OnFocus(bool focused) => _isAway = !focused;

        protected internal override void OnUpdate() => Set(ref _isLit, !_isAway && (RealClock.Now - _moved) % (2 * Blink) < Blink);

        /// <summary>The value as it is to be shown now.</summary>
        public string AddComposed(string value) => value.Insert(Math.Min(_caret, value.Length), _composed);

        /// <summary>Keeps the caret in the text and in sight, and lights it anew.</summary>
        public void Refresh()
        {
            (_anchor, _caret) = (Settle(_anchor), Settle(_caret));
            _moved = RealClock.Now;
            var (caret, all, room) = (GetCaret(), Places.Area, Places.Lines.Style.Box);
            Scroll = _field.lines > 1
                ? new SKPoint(0, Slide(Scroll.Y, caret.Top, caret.Bottom, all.Top, all.Bottom, room.Y))
                : new SKPoint(Slide(Scroll.X, caret.Left, caret.Right, all.Left, all.Right, room.X), 0);
            Node.stage.Invalidate();
        }

        public void PutCaret(Vector2 at)
        {
            int place = Find(at);
            Select(place, place);
        }

        /// <inheritdoc cref="PaintMarks"/>
        public void Paint(SKCanvas canvas, SKPoint start, Color tint)
        {
            canvas.Save();
            canvas.Translate(start);
            float alpha = _field.caretColor.A * tint.A;
            _mark.Color = _field.caretColor.WithAlpha(0.35f * alpha).ToSkia();
            foreach (var part in Places.GetParts(Start, End))
                canvas.DrawRect(part, _mark);
            _mark.Color = tint.ToSkia();
            foreach (var part in Places.GetParts(_caret, _caret + _composed.Length))
                canvas.DrawRect(part.Left, part.Bottom - CaretWidth, part.Width, CaretWidth / 2, _mark);
            _mark.Color = _field.caretColor.WithAlpha(_isLit ? alpha : 0).ToSkia();
            canvas.DrawRect(SKRect.Inflate(GetCaret(), CaretWidth / 2, 0), _mark);
            canvas.Restore();
        }

        void IKeyboard.OnKey(KeyPress press)
        {
            // While an input method is at work, the keys are meant for it.
            if (_composed != "")
                return;
            switch (press.Key)
            {
                case Key.Escape:
                    _field.Leave();
                    break;
                case Key.Enter when _field.lines > 1 && !press.IsCommand:
                    Put("\n");
                    break;
                case Key.Enter:
                    _field.Leave();
                    Isolated.Raise(_field.Submitted, _field.Value);
                    break;
                case Key.Backspace or Key.Delete:
                    if (_anchor == _caret)
                        _anchor = GetNext(press.Key == Key.Delete, press.GoesByWords);
                    Put("");
                    break;
                case Key.A when press.IsCommand:
                    Select(0, _field.Value.Length);
                    break;
                case Key.C or Key.X when press.IsCommand && Start < End:
                    Host.Clipboard = _field.Value[Start..End];
                    if (press.Key == Key.X)
                        Put("");
                    break;
                case Key.V when press.IsCommand:
                    Put(Host.Clipboard);
                    break;
                case Key.Y when press.IsCommand:
                case Key.Z when press.IsCommand && press.HasShift:
                    Restore(_after, _before);
                    break;
                case Key.Z when press.IsCommand:
                    Restore(_before, _after);
                    break;
                case Key.Tab:
                    PassOn(press.HasShift ? -1 : 1);
                    break;
                default:
                    if (GetTarget(press) is { } target)
                        Select(press.HasShift ? _anchor : target, target);
                    break;
            }
        }

        void IKeyboard.OnText(string text)
        {
            (_composed, _composedCaret) = ("", 0);
            Put(text);
        }

        void IKeyboard.OnComposed(string text, int caret)
        {
            if (text != "" && Start < End)
                Put("");
            (_composed, _composedCaret) = (text, Math.Clamp(caret, 0, text.Length));
            _field.Show();
        }

        void IKeyboard.OnKeyboardLost()
        {
            // Input methods forget what they have not finished, but the player has seen it written.
            if (_composed != "")
                ((IKeyboard)this).OnText(_composed);
            _field._editing = null;
            Destroy();
            Isolated.Raise(_field.Left, _field.Value);
        }

        /// <summary>Once puts the caret, twice selects a word, three times all.</summary>
        void IPointerDown.OnPointerDown(PointerEvent e)
        {
            _finger = e.Finger;
            _clicks = RealClock.Now - _clicked < DoubleClick ? _clicks + 1 : 1;
            _clicked = RealClock.Now;
            // What an input method has begun stays where it is.
            if (_composed != "")
                return;
            int place = Find(e.Position);
            var (start, end) = _clicks switch
            {
                1 => (place, place),
                2 => TextSteps.WordAt(_field.Value, place),
                _ => (0, _field.Value.Length),
            };
            Select(start, end);
        }

        void IDrag.OnDrag(PointerEvent e)
        {
            if (_composed == "")
                Select(_anchor, Find(e.Position));
        }

        void LeaveIfElsewhere(Finger finger)
        {
            if (_finger != finger.Id)
                _field.Leave();
            _finger = null;
        }

        void Select(int anchor, int caret)
        {
            (_anchor, _caret, _deletes) = (anchor, caret, null);
            Refresh();
        }

        /// <summary>Gives the keyboard to the next field of the canvas, or the one before; after the last comes the first.</summary>
        void PassOn(int step)
        {
            var fields = (Node.GetAbove<Canvas>()?.Node ?? Node).GetAll<TextField>()
                .FindAll(field => field == _field || (field.IsActive && CanvasGroup.LetsAnswer(field.Node)));
            var next = fields[(fields.IndexOf(_field) + step + fields.Count) % fields.Count];
            next.Node.GetAbove<ScrollView>()?.Reveal(next.Node.Rect!);
            next.Activate();
        }

        /// <summary>Writes in place of what is selected. If nothing of it fits, all stays as it is.</summary>
        void Put(string typed)
        {
            var rest = _field.Value.Remove(Start, End - Start);
            var fitting = _field.Fit(typed, rest);
            if (fitting == "" && typed != "")
            {
                _field.Show();
                return;
            }
            int start = Start;
            var value = rest.Insert(start, fitting);
            if (value != _field.Value)
                Remember(fitting);
            _anchor = _caret = start + fitting.Length;
            _field.Value = value;
        }

        /// <summary>Before a change: begins a step of undo, unless the change only goes on with a word, or with deleting.</summary>
        void Remember(string typed)
        {
            bool? deletes = typed.Length > 1 ? null : typed == "";
            if (deletes is null || deletes != _deletes)
                _before.Push((_field.Value, _caret));
            _after.Clear();
            _deletes = typed is " " or "\n" ? null : deletes;
        }

        /// <summary>Brings back what one of the two remembers; the other remembers what was there.</summary>
        void Restore(Stack<(string Value, int Caret)> from, Stack<(string Value, int Caret)> to)
        {
            if (!from.TryPop(out var then))
                return;
            to.Push((_field.Value, _caret));
            (_anchor, _caret, _deletes) = (then.Caret, then.Caret, null);
            _field.Value = then.Value;
        }

        /// <summary>Where an arrow or another such key leads; null for all other keys.</summary>
        int? GetTarget(KeyPress press)
        {
            switch (press.Key)
            {
                case Key.Left or Key.Right:
                    bool goesOn = press.Key == Key.Right != Places.Lines.Text.RunsLeft(_caret);
                    bool justDrops = Start < End && !press.HasShift && !press.GoesByWords;
                    return justDrops ? (goesOn ? End : Start) : GetNext(goesOn, press.GoesByWords);
                case Key.Up or Key.Down:
                    return Places.GetBeside(_caret, press.Key == Key.Up ? -1 : 1);
                case Key.Home:
                    return press.GoesByWords ? 0 : Places.GetLine(_caret).Start;
                case Key.End:
                    return press.GoesByWords ? _field.Value.Length : Places.GetLine(_caret).End;
                default:
                    return null;
            }
        }

        int GetNext(bool goesOn, bool byWords)
        {
            var value = _field.Value;
            if (byWords)
                return goesOn ? TextSteps.NextWord(value, _caret) : TextSteps.PreviousWord(value, _caret);
            return goesOn ? TextSteps.Next(value, _caret) : TextSteps.Previous(value, _caret);
        }

        /// <summary>The same place, or the nearest before it that is none within a character.</summary>
        int Settle(int place)
        {
            var value = _field.Value;
            return place >= value.Length ? value.Length : TextSteps.Previous(value, place + 1);
        }

        int Find(Vector2 at)
        {
            var rect = _field.text.Node.Rect!;
            var point = rect.FromScreen(at);
            return Places.Find(new SKPoint(point.X - rect.Area.Left, rect.Area.Bottom - point.Y) - Scroll);
        }

        SKRect GetCaret() => Places.GetCaret(_caret + _composedCaret);

        /// <summary>Along one axis: moves a text no more than it takes to show the caret, and leaves no room unused.</summary>
        static float Slide(float way, float caretStart, float caretEnd, float start, float end, float room)
        {
            way = end - start > room ? Math.Clamp(way, room - end, -start) : 0;
            return MathF.Max(MathF.Min(way, room - caretEnd), -caretStart);
        }
    }
}
