/*
 * Follows a value from PelkoProperty, which keeps it as text and answers at once, through
 * AppProperty, which passes changes on in batches, to an IPropertyStorage. The store is reached
 * through static instances, so a test first activates a storage of its own or opens SdkStorage on
 * the folder of the current TestGame. Reads through PelkoProperty need no waiting, but a look into
 * the storage has to come after Flush. SlowStorage can halt loading and refuse writes, and Victim
 * runs this program as a child process that gets killed.
 */
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Pelko.Tests;

public sealed class PropertyTests : IDisposable
{
    /// <summary>
    /// Keys with the same name and group are one object, so this is also the key that Victim writes
    /// and the row 'pelko@x' of the older table.
    /// </summary>
    static readonly PropertyKey X = PropertyKey.General("x");

    readonly TestGame _game = new();

    public PropertyTests() => SynchronizationContext.SetSynchronizationContext(null);

    public void Dispose() => _game.Dispose();

    [Fact]
    public async Task TextsReadBackByType()
    {
        await Activate(new MemoryPropertyStorage());
        var store = PelkoProperty.Instance;

        // Each row holds a text, the number expected with the default -1, and the flag expected
        // with the default true. "12abc" is not read in part and gives -1, while " 7 " gives 7 in
        // spite of its spaces. Of these texts only "1" counts as true. The others give false and
        // not the default, which is left for a key that is absent.
        foreach (var (text, number, flag) in new (string, int, bool)[] { ("true", -1, false), ("1", 1, true), ("12abc", -1, false), (" 7 ", 7, false), ("-5", -5, false) })
        {
            store.SetString(X, text);
            Assert.Equal(number, store.GetInt(X, -1));
            Assert.Equal(flag, store.GetBool(X, true));
        }
        store.SetDouble(X, 0.1);
        Assert.Equal(0.1, store.GetDouble(X));
        // The largest long has more digits than a double can hold, so a detour through double
        // would show here.
        store.SetLong(X, long.MaxValue);
        Assert.Equal(long.MaxValue, store.GetOrCreateLong(X, 0));
        Assert.True(store.GetBool(PropertyKey.General("absent"), true));
    }

    [Fact]
    public async Task GetOrCreateKeepsATextItCannotRead()
    {
        var storage = new MemoryPropertyStorage();
        await Activate(storage);
        using var log = new LogWatch();
        var store = PelkoProperty.Instance;

        // The key is absent, so this call stores the 4 as well as returning it.
        Assert.Equal(4, store.GetOrCreateLong(X, 4));
        Assert.Equal("4", store.GetString(X));
        store.SetString(X, "x");
        // The text "x" is no number, so the caller gets 4, but the stored text must stay as it is.
        Assert.Equal(4, store.GetOrCreateLong(X, 4));
        await AppProperty.Instance.Flush();
        Assert.Equal("x", await storage.GetProperty(X));
        Assert.Contains("GetOrCreateLong found invalid cached value.", log.Of("PelkoProperty"));
    }

    [Fact]
    public void SameNameAndGroupIsTheSameKey()
    {
        using var log = new LogWatch();
        var first = PropertyKey.General("twin", "", "pelko");
        // The second request returns the first object. Its usage stays General, sync is switched
        // on, and the mismatch is logged.
        Assert.Same(first, PropertyKey.Setting("twin", "", "pelko", sync: true));
        Assert.Equal(PropertyUsage.General, first.Usage);
        Assert.True(first.Sync);
        Assert.Equal("pelko@twin", first.Key);
        Assert.Equal(["Key twin already exists with different scope or usage"], log.Of("PropertyKey"));
    }

    [Fact]
    public async Task ValuesWrittenWhileActivatingAreReadAtOnceAndSaved()
    {
        var storage = new SlowStorage();
        // Goes straight into the storage, so that loading finds an older value which must not
        // replace the newer ones.
        await storage.SetProperty(X, "old");
        var properties = new AppProperty(storage, new FullPropertyCache());
        var activation = PelkoProperty.Activate(properties, new FullPropertyCache());
        // From here on activation stands still inside LoadAllProperties, so the write of 5 surely
        // happens before loading has ended.
        await storage.Reached.Task;

        var store = PelkoProperty.Instance;
        store.SetInt(X, 5);
        Assert.Equal(5, store.GetInt(X));
        storage.Go.SetResult();
        // This write may fall before or after the end of activation, and 6 must win either way.
        store.SetInt(X, 6);
        await activation;
        Assert.Equal(6, store.GetInt(X));
        store.SetInt(X, 7);
        await properties.Flush();
        Assert.Equal("7", await storage.GetProperty(X));
    }

    [Fact]
    public async Task FailedWriteIsMadeUpForByTheNext()
    {
        var storage = new SlowStorage();
        // Releases the loading in advance, as otherwise Activate would never finish.
        storage.Go.SetResult();
        await Activate(storage);
        var store = PelkoProperty.Instance;

        storage.Full = true;
        store.SetInt(X, 1);
        // A storage that throws makes Flush return false and not throw.
        Assert.False(await AppProperty.Instance.Flush());
        storage.Full = false;
        // Only y is written now, but the next Flush must also carry the 1 for X that failed
        // before.
        store.SetInt(PropertyKey.General("y"), 2);
        Assert.True(await AppProperty.Instance.Flush());
        Assert.Equal("1", await storage.GetProperty(X));
    }

    [Fact]
    public async Task WhatOneFrameChangesReachesTheStorageTogether()
    {
        var storage = new SlowStorage();
        storage.Go.SetResult();
        await Activate(storage);
        var y = PropertyKey.General("y");
        // Closes whatever came before the loop, so that frame 0 starts at a frame boundary.
        AppProperty.Instance.EndFrame();
        for (int frame = 0; frame < 200; frame++)
        {
            PelkoProperty.Instance.SetInt(X, frame);
            // Gives another thread a chance to save between the two writes, where a batch cut in
            // half would hold the new x and the old y.
            Thread.Yield();
            PelkoProperty.Instance.SetInt(y, frame);
            AppProperty.Instance.EndFrame();
        }
        Assert.True(await AppProperty.Instance.Flush());
        // A batch with just one of the keys fails as well, because the indexer throws for the
        // missing one. Batches may skip frames, but x and y must come from the same frame.
        Assert.All(storage.Batches, batch => Assert.Equal(batch[X], batch[y]));
    }

    [Fact]
    public async Task KeyThatCannotBeWrittenHoldsBackNoOther()
    {
        var storage = new SlowStorage { Refused = X };
        storage.Go.SetResult();
        await Activate(storage);
        var y = PropertyKey.General("y");
        // The second round shows that a key left over from a failed save does not hold back y
        // either. The storage refuses a whole batch because of X, so y has to get there in a batch
        // without it.
        foreach (string text in new[] { "1", "2" })
        {
            PelkoProperty.Instance.SetString(X, text);
            PelkoProperty.Instance.SetString(y, text);
            Assert.False(await AppProperty.Instance.Flush());
            Assert.Equal(text, await storage.GetProperty(y));
        }
        storage.Refused = null;
        Assert.True(await AppProperty.Instance.Flush());
        // X was refused with "1" and with "2", and only the latest text may arrive.
        Assert.Equal("2", await storage.GetProperty(X));
    }

    [Fact]
    public async Task RemovingByTagSparesWhatIsWrittenLater()
    {
        using var database = await new PelkoDatabase().InitDatabase();
        var storage = new SqlitePropertyStorage(database);
        await Activate(storage);
        var store = PelkoProperty.Instance;
        var (a, b) = (PropertyKey.General("a", "tagged"), PropertyKey.General("b", "tagged"));

        store.SetInt(a, 1);
        store.SetInt(b, 1);
        store.SetInt(X, 1);
        // The order must survive on the way to the database: a and the first b go, while the b
        // written afterwards stays with 2.
        store.RemoveAllWithTag("tagged");
        store.SetInt(b, 2);
        store.Remove(X);
        await AppProperty.Instance.Flush();
        Assert.Equal([KeyValuePair.Create(b, "2")], await storage.LoadAllProperties());
    }

    [Fact]
    public async Task ValuesOfAnOlderProgramAreTakenOverOnce()
    {
        var old = await SqliteDatabase.Open(Path.Combine(_game.Folder, "pelkosdk.db"));
        await old.Execute("CREATE TABLE properties (k TEXT, v TEXT, \"group\" TEXT, usage INTEGER, tag TEXT, scope INTEGER, upt INTEGER)");
        await old.Execute("INSERT INTO properties VALUES ('pelko@x', '3', 'pelko', 0, '', 0, 5)");
        // The older program is imitated completely, down to closing its file, before the new
        // database is opened.
        await old.Close();
        var database = new PelkoDatabase();
        await database.InitDatabase();
        var storage = new SqlitePropertyStorage(database);

        await new LegacyPropertyTable(database, _game.Folder).Migrate();
        Assert.Equal("3", await storage.GetProperty(X));
        await storage.RemoveProperty(X);
        // A new object migrates again after the value was removed. It must find that the work was
        // done before, or the removed 3 would come back.
        await new LegacyPropertyTable(database, _game.Folder).Migrate();
        Assert.Null(await storage.GetProperty(X));
        await database.Close();
    }

    [Fact]
    public void TenThousandWritesWaitForNoDiskAndOutlastTheGame()
    {
        string folder = Path.Combine(_game.Folder, "player");
        // Ends the game made for this test, since the test runs two of its own, one after the
        // other. The normal Dispose follows later, so a second call must be harmless.
        _game.Dispose();
        using (new TestGame(folder))
        {
            SdkStorage.Open();
            var store = PelkoProperty.Instance;
            // The first write is made before the clock starts, so one-time costs do not count.
            store.SetInt(X, 0);
            var watch = Stopwatch.StartNew();
            for (int i = 0; i < 10_000; i++)
                store.SetInt(PropertyKey.General("many" + i), i);
            TestContext.Current.TestOutputHelper?.WriteLine($"10,000 writes: {watch.Elapsed.TotalMilliseconds} ms");
            // The limit of 1000 ms leaves 0.1 ms for each write, key creation included.
            Assert.True(watch.ElapsedMilliseconds < 1000);
        }
        using (new TestGame(folder))
        {
            SdkStorage.Open();
            // Nothing called Flush in the first game, so ending it must have saved the values. The
            // default -1 keeps a lost "many0" from passing as its true value 0.
            Assert.All(Enumerable.Range(0, 10_000), i => Assert.Equal(i, PelkoProperty.Instance.GetInt(PropertyKey.General("many" + i), -1)));
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void ADiskWithoutRoomForMoreFilesStillShowsTheProgress()
    {
        string folder = Path.Combine(_game.Folder, "player");
        _game.Dispose();
        using (new TestGame(folder))
        {
            SdkStorage.Open();
            PelkoProperty.Instance.SetInt(X, 3);
        }
        // A folder with this name keeps SQLite from creating the shared memory file that it uses
        // beside a database in WAL mode. The value saved by the first game must be readable all
        // the same.
        Directory.CreateDirectory(new PelkoDatabase(folder).GetDatabasePath() + "-shm");
        using (new TestGame(folder))
        {
            SdkStorage.Open();
            Assert.Equal(3, PelkoProperty.Instance.GetInt(X));
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void WhereNothingCanBeStoredTheGameStillRuns()
    {
        // A file with the name of the folder makes it impossible to create that folder.
        File.WriteAllText(Path.Combine(_game.Folder, "pelkosdk"), "in the way of the folder");
        SdkStorage.Open();
        PelkoProperty.Instance.SetInt(X, 3);
        Assert.Equal(3, PelkoProperty.Instance.GetInt(X));
        // Flush must report success here, unlike with a storage that throws.
        Assert.True(SdkStorage.Flush());
    }

    [Fact]
    public async Task WhatWasWrittenAMomentBeforeAKillIsThere()
    {
        // Starts the program file beside the test assembly: with ".exe" on Windows, and elsewhere
        // with no extension, which is what null gives.
        var start = new ProcessStartInfo(Path.ChangeExtension(typeof(PropertyTests).Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null))
        {
            // This variable alone turns the child into a Victim; without it, the child would run
            // the tests.
            Environment = { [Victim.FolderVariable] = _game.Folder },
            RedirectStandardOutput = true,
        };
        using var victim = Process.Start(start)!;
        // Skips other output until the agreed line appears. If the child ends early, ReadLineAsync
        // returns null, the loop stops, and the assert on 999 decides.
        while (await victim.StandardOutput.ReadLineAsync(TestContext.Current.CancellationToken) is { } line && line != Victim.Written)
        {
        }
        victim.Kill();
        // The child must be gone before its database is opened here.
        await victim.WaitForExitAsync(TestContext.Current.CancellationToken);

        SdkStorage.Open();
        Assert.Equal(999, PelkoProperty.Instance.GetInt(X));
    }

    static Task Activate(IPropertyStorage storage) => AppProperty.Initialize(storage, AppProperty.InfiniteCacheSize);

    /// <summary>Stands still at the first reading until told to go on, and can be full.</summary>
    sealed class SlowStorage : IPropertyStorage
    {
        readonly MemoryPropertyStorage _memory = new();

        /// <summary>
        /// Completed on entering LoadAllProperties, so a test can wait until loading has really
        /// begun.
        /// </summary>
        public TaskCompletionSource Reached { get; } = new();

        public TaskCompletionSource Go { get; } = new();

        public bool Full { get; set; }

        /// <summary>
        /// A batch that contains this key fails as a whole, including its other keys.
        /// </summary>
        public PropertyKey? Refused { get; set; }

        /// <summary>
        /// Holds accepted batches only, since a refused one throws before it is added.
        /// </summary>
        public List<IReadOnlyDictionary<PropertyKey, string>> Batches { get; } = [];

        /// <summary>
        /// Writes one value without regard to Full and Refused, which lets a test prepare the
        /// storage.
        /// </summary>
        public Task<bool> SetProperty(PropertyKey key, string text) => _memory.SetProperty(key, text);

        public Task<string?> GetProperty(PropertyKey key) => _memory.GetProperty(key);

        public Task<string> GetOrCreateProperty(PropertyKey key, string ifAbsent) => _memory.GetOrCreateProperty(key, ifAbsent);

        public Task<Dictionary<PropertyKey, string>> GetProperties(IEnumerable<PropertyKey> keys) => _memory.GetProperties(keys);

        public Task<bool> SetProperties(IReadOnlyDictionary<PropertyKey, string> texts)
        {
            if (Full || (Refused is not null && texts.ContainsKey(Refused)))
                throw new IOException("The disk is full or broken");
            Batches.Add(texts);
            return _memory.SetProperties(texts);
        }

        public Task<Dictionary<PropertyKey, string>> GetPropertiesByTag(string tag) => _memory.GetPropertiesByTag(tag);

        public Task<Dictionary<PropertyKey, string>> GetPropertiesByUsage(PropertyUsage usage) => _memory.GetPropertiesByUsage(usage);

        public Task<bool> RemoveProperty(PropertyKey key) => _memory.RemoveProperty(key);

        public Task<IReadOnlyCollection<PropertyKey>> RemoveAllWithTag(string tag) => _memory.RemoveAllWithTag(tag);

        public async Task<Dictionary<PropertyKey, string>> LoadAllProperties()
        {
            // TrySetResult allows a second loading, where SetResult would throw.
            Reached.TrySetResult();
            await Go.Task;
            return await _memory.LoadAllProperties();
        }

        public Task<bool> ClearProperties() => _memory.ClearProperties();
    }
}

/// <summary>This program started once more: it writes values, which nobody tells it to save, and then waits to be killed.</summary>
static class Victim
{
    public const string FolderVariable = "SDK_TESTS_VICTIM_FOLDER";
    public const string Written = "written";

#pragma warning disable CA2255 // The test program has no other place that runs before the tests.
    /// <summary>
    /// The runtime calls this before other code of the assembly runs. In a normal test run the
    /// variable is missing and the method returns at once; in the child it never returns, so no
    /// tests start there.
    /// </summary>
    [ModuleInitializer]
#pragma warning restore CA2255
    public static void Run()
    {
        if (Environment.GetEnvironmentVariable(FolderVariable) is not { } folder)
            return;
        using var game = new TestGame(folder);
        SdkStorage.Open();
        // Saves what opening has written and sets the count to zero, so that the 1000 below stands
        // for the writes of the loop alone.
        SdkStorage.Flush();
        AppProperty.Instance.ResetPendingSyncCount();
        for (int i = 0; i < 1000; i++)
            PelkoProperty.Instance.SetInt(PropertyKey.General("x"), i);
        // The count goes up for each write, though all of them go to one key. After 20 seconds the
        // wait ends anyway, and the value found by the test then decides.
        SpinWait.SpinUntil(static () => AppProperty.Instance.GetPendingSyncCount() == 1000, TimeSpan.FromSeconds(20));
        Console.WriteLine(Written);
        // Returning would dispose the game, and that saves values too, so the test would no longer
        // show what survives a kill.
        Thread.Sleep(Timeout.Infinite);
    }
}
