using System.Globalization;

namespace Engine;

/// <summary>A sound written down as text, one line for each voice.</summary>
/// <remarks>
/// <code>
/// # A wooden knock, then three notes.
/// sine 220>150@0.06 level 0.6 fall 0.14
/// noise 700 level 0.35 fall 0.03
/// thread D4 F#4 A4 at 0.2 every 0.07 level 0.6 length 1.8
/// </code>
/// <para>A line holds a voice, its pitches, and then words with one value each.</para>
/// <para>Voices: sine, triangle, saw, noise (its pitch is the middle of what is heard); thread, a plucked string; brass, a small bell.</para>
/// <para>A pitch is a note (D4, F#4; A4 is 440 Hz) or a number of Hz, and may glide: "220>150@0.06" arrives at 150 after 0.06 s.
/// Several pitches sound together, or with "every" one after the other.</para>
/// <para>Words: at, every (s); level and length (factors, 1 by itself); attack, hold, fall (s; falling by 60 dB begins after hold);
/// q (how narrow a noise is); vibrato (cents, six times a second); low (Hz above which the voice is muffled);
/// band pitch/q/level (lets through what lies about a pitch; several add up).</para>
/// <para>A line "loop 64" makes the sound exactly 64 s long, and what rings beyond its end sounds at its begin.</para>
/// <para>A sound that would peak above -3 dB is made softer as a whole.</para>
/// </remarks>
sealed class Score
{
    const float Peak = 0.7079f;

    static readonly Dictionary<string, Tone[]> _voices = new()
    {
        ["sine"] = [new Tone(Wave.Sine)],
        ["triangle"] = [new Tone(Wave.Triangle)],
        ["saw"] = [new Tone(Wave.Saw)],
        ["noise"] = [new Tone(Wave.Noise)],
        ["thread"] =
        [
            Partial(1, 0.4f, 0.7f, 0.003f), Partial(2, 0.12f, 0.4f, 0.003f), Partial(3, 0.05f, 0.22f, 0.003f), Partial(5.2f, 0.02f, 0.06f, 0.003f),
            new Tone(Wave.Noise) { Pitch = new Glide(2200), Level = 0.05f, Fall = 0.025f },
        ],
        ["brass"] = [Partial(1, 0.2f, 0.35f, 0.001f), Partial(2.76f, 0.1f, 0.22f, 0.001f), Partial(5.4f, 0.04f, 0.1f, 0.001f)],
    };

    readonly List<Tone> _tones = [];
    readonly string _file;
    float _loop, _work;
    int _line;

    Score(string file) => _file = file;

    /// <exception cref="AssetException">Names file, line and what was expected.</exception>
    public static Score Parse(string text, string file)
    {
        var score = new Score(file);
        foreach (var line in text.Split('\n'))
        {
            score._line++;
            var words = line.Split(' ', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
            if (words.Length > 0 && !words[0].StartsWith('#'))
                score.Read(words);
        }
        return score._tones.Count > 0 ? score : throw new AssetException($"{file}: expected at least one voice");
    }

    public float[] Render()
    {
        float length = _loop > 0 ? _loop : _tones.Max(static tone => tone.End);
        var samples = new float[(int)MathF.Ceiling(length * SoundClip.Rate)];
        foreach (var tone in _tones)
            tone.AddTo(samples);
        float peak = samples.Max(MathF.Abs);
        if (peak > Peak)
        {
            for (int i = 0; i < samples.Length; i++)
                samples[i] *= Peak / peak;
        }
        return samples;
    }

    static Tone Partial(float ratio, float level, float fall, float attack) =>
        new(Wave.Sine) { Ratio = ratio, Level = level, Fall = fall, Attack = attack };

    void Read(string[] words)
    {
        if (words[0] == "loop")
        {
            _loop = words.Length == 2 ? Positive(words[1]) : throw Wrong("a length in seconds after 'loop'", string.Join(' ', words));
            CheckLength(_loop);
            return;
        }
        if (!_voices.TryGetValue(words[0], out var voice))
            throw Wrong($"one of {string.Join(", ", _voices.Keys)} or loop", words[0]);
        int next = 1;
        List<Glide> pitches = [];
        for (; next < words.Length && (char.IsDigit(words[next][0]) || char.IsUpper(words[next][0])); next++)
            pitches.Add(Pitch(words[next]));
        if (pitches.Count == 0)
            throw Wrong("a pitch such as 440, A4 or 220>150@0.06", words.ElementAtOrDefault(1));
        float every = 0;
        for (; next < words.Length; next += 2)
        {
            var value = words.ElementAtOrDefault(next + 1) ?? throw Wrong($"a value after '{words[next]}'", null);
            if (words[next] == "every")
                every = Number(value);
            else
                voice = Array.ConvertAll(voice, tone => Change(tone, words[next], value));
        }
        for (int i = 0; i < pitches.Count; i++)
        {
            foreach (var tone in voice)
                Add(tone with { Pitch = tone.Pitch ?? pitches[i].Times(tone.Ratio), At = tone.At + i * every });
        }
    }

    void Add(Tone tone)
    {
        CheckLength(tone.End);
        _work += tone.End - tone.At;
        if (_work > AssetLimits.SoundWork)
            throw Wrong($"tones of at most {AssetLimits.SoundWork} s in all", $"{_work} s");
        _tones.Add(tone);
    }

    Tone Change(Tone tone, string word, string value) => word switch
    {
        "at" => tone with { At = Number(value) },
        "level" => tone with { Level = tone.Level * Number(value) },
        "length" => tone with { Fall = tone.Fall * Positive(value) },
        "attack" => tone with { Attack = Number(value) },
        "hold" => tone with { Hold = Number(value) },
        "fall" => tone with { Fall = Positive(value) },
        "q" => tone with { Q = Positive(value) },
        "vibrato" => tone with { Vibrato = Number(value) },
        "low" => tone with { Low = Positive(value) },
        "band" => tone with { Bands = [.. tone.Bands, ReadBand(value)] },
        _ => throw Wrong("at, every, level, length, attack, hold, fall, q, vibrato, low or band", word),
    };

    Band ReadBand(string text)
    {
        var parts = text.Split('/');
        if (parts.Length is not (2 or 3))
            throw Wrong("a band such as 900/5 or 900/5/0.3", text);
        return new Band(Pitch(parts[0]), Positive(parts[1]), parts.Length == 3 ? Number(parts[2]) : 1);
    }

    Glide Pitch(string text)
    {
        List<(float Time, float Pitch)> stops = [];
        foreach (var part in text.Split('>'))
        {
            var stop = part.Split('@');
            if (stop.Length != (stops.Count == 0 ? 1 : 2))
                throw Wrong("a pitch such as 440, A4 or 220>150@0.06", text);
            float time = stops.Count == 0 ? 0 : Number(stop[1]);
            if (stops.Count > 0 && time <= stops[^1].Time)
                throw Wrong("a glide whose times grow", text);
            stops.Add((time, Note(stop[0])));
        }
        return new Glide([.. stops]);
    }

    float Note(string text)
    {
        int step = text.Length > 1 ? "C D EF G A B".IndexOf(text[0]) : -1;
        if (step < 0)
            return Positive(text);
        bool sharp = text[1] == '#';
        if (text.Length != (sharp ? 3 : 2) || !char.IsAsciiDigit(text[^1]))
            throw Wrong("a note such as D4 or F#4", text);
        int fromA4 = step + (sharp ? 1 : 0) - 9 + (text[^1] - '4') * 12;
        return 440 * MathF.Pow(2, fromA4 / 12f);
    }

    void CheckLength(float seconds)
    {
        if (!(seconds <= AssetLimits.SoundSeconds))
            throw Wrong($"a sound of at most {AssetLimits.SoundSeconds} s", $"{seconds} s");
    }

    float Positive(string text) => Number(text) is > 0 and var number ? number : throw Wrong("a number above 0", text);

    float Number(string text) =>
        float.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out float number) ? number : throw Wrong("a number", text);

    AssetException Wrong(string expected, string? found) =>
        AssetException.At(_file, _line, $"expected {expected}, found {(found is null ? "the line's end" : $"'{found}'")}");
}
