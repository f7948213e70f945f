namespace Pelko;

/// <summary>What an insert or update does when a row would break a constraint.</summary>
public enum ConflictAlgorithm
{
    Rollback = 0,
    Abort = 1,
    Fail = 2,
    Ignore = 3,
    Replace = 4,
}
