namespace Engine.Tests;

public class PreferencesTests : TestGame
{
    string PreferencesFile => Path.Combine(Home, "player", "preferences.json");

    [Fact]
    public void ValuesKeepTheirTypeAndSurviveTheGame()
    {
        Preferences.Set("volume", 1f);
        Preferences.Set("theme", 1);
        Preferences.Set("name", "Ä \"b\"");
        Preferences.Set("gone", 1);
        Preferences.Delete("gone");
        Restart();
        Assert.Equal((1f, 1, "Ä \"b\""), (Preferences.GetFloat("volume"), Preferences.GetInt("theme"), Preferences.GetString("name")));
        Assert.Equal((5, 5f, "none"), (Preferences.GetInt("volume", 5), Preferences.GetFloat("theme", 5), Preferences.GetString("theme", "none")));
        Assert.False(Preferences.Has("gone"));
        Preferences.Set("theme", "text now");
        Assert.Equal(0, Preferences.GetInt("theme"));
    }

    [Fact]
    public void ADamagedFileGivesWayToTheOneBefore()
    {
        Preferences.Set("level", 1);
        Preferences.Save();
        Preferences.Set("level", 2);
        Preferences.Save();
        File.WriteAllText(PreferencesFile, "{\"Ints\":{\"lev");
        Restart();
        Assert.Equal(1, Preferences.GetInt("level"));
        Assert.Contains(Logged, line => line.Contains("preferences.json can't be used"));
        Preferences.Set("level", 4);
        Preferences.Save();
        File.WriteAllText(PreferencesFile, "{\"Ints\":{\"lev");
        Restart();
        Assert.Equal(1, Preferences.GetInt("level"));
        File.WriteAllText(PreferencesFile, "\0\0\0");
        File.WriteAllText(PreferencesFile + ".former", "");
        Restart();
        Assert.False(Preferences.Has("level"));
        Preferences.Set("level", 3);
        Restart();
        Assert.Equal(3, Preferences.GetInt("level"));
    }

    [Fact]
    public void WithoutAFolderToWriteTheGameGoesOnAndSaysSoOnce()
    {
        File.WriteAllText(Path.Combine(Home, "player"), "a file where the folder should be");
        for (int i = 0; i < 3; i++)
        {
            Preferences.Set("level", i);
            Preferences.Save();
        }
        Assert.Equal(2, Preferences.GetInt("level"));
        Assert.Single(Logged);
    }
}
