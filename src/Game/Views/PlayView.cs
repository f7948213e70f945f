namespace QXGame;

/// <summary>A view that belongs to play: leaving play closes it, whatever it is doing.</summary>
public abstract class PlayView : QxUIView;
