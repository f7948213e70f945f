using Pelko;

namespace QXGame;

/// <summary>Tells the player in one sentence that saved progress is back, can't be read or can't be kept.</summary>
public static class StorageNotices
{
    const float NoticeSeconds = 4;

    public static void Begin() => SdkStorage.Notices.Subscribe(static notice => NotificationPopup.Tell(TextOf(notice), NoticeSeconds));

    static string TextOf(StorageNotice notice) => notice switch
    {
        StorageNotice.Restored => QxTranslationKey.ProgressRestored,
        StorageNotice.Unreadable => QxTranslationKey.ProgressUnreadable,
        _ => QxTranslationKey.ProgressUnsaved,
    };
}
