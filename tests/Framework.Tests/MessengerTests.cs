using Engine.Tests;
using TQ;

namespace Framework.Tests;

public class MessengerTests : TestGame
{
    readonly List<string> _heard = [];

    [Fact]
    public void MessagesArriveInTheNextFrameWhateverTheirHandlersDo()
    {
        var messenger = Messenger.Instance!;
        Frames();
        messenger.Publish(new Word("nobody listens yet"));
        messenger.Subscribe<Word>(Answer);
        messenger.Subscribe<Word>(Hear);
        messenger.Subscribe<Word>(Hear);
        messenger.Unsubscribe<Word>(Hear);
        messenger.Publish(new Word("hello"));
        messenger.Publish(new Word("bad"));
        messenger.Publish(new Word("bye"));
        Assert.Empty(_heard);

        Frames();
        Assert.Equal(["hello", "bad", "bye"], _heard);
        Assert.Contains("no such word", Assert.Single(Logged));
        Frames();
        Assert.Equal("you too", _heard[^1]);

        messenger.Publish(new Word("too late"));
        messenger.UnsubscribeAll<Word>();
        Frames();
        Assert.Equal("you too", _heard[^1]);

        void Hear(Word word) => _heard.Add(word.Text);

        void Answer(Word word)
        {
            if (word.Text == "bad")
                throw new InvalidOperationException("no such word");
            if (word.Text == "hello")
                messenger.Publish(new Word("you too"));
        }
    }

    [Fact]
    public void QueueKeepsWhatAllThreadsAddDuringARun()
    {
        var queue = new MessageQueue();
        int heard = 0;
        queue.Enqueue(new Word("first"));
        queue.Run(_ => Parallel.For(0, 1000, i => queue.Enqueue(new Word($"{i}"))));
        queue.Run(_ => heard++);
        Assert.Equal(1000, heard);
    }

    readonly record struct Word(string Text) : IMessage;
}
