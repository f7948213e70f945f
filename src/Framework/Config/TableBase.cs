namespace TQ;

/// <summary>A table of rows with numbers, made from one text asset. See <see cref="ConfigKit"/>.</summary>
public abstract class TableBase
{
    protected readonly Dictionary<int, TableItemBase> _dataDic = [];

    /// <summary>Fills the table from the asset's text.</summary>
    public abstract void Deserialize(string jsonData);

    /// <returns>Null, with an error in the log, when there is no such row; null also when it is of another type.</returns>
    public T? GetItem<T>(int id) where T : TableItemBase
    {
        if (_dataDic.TryGetValue(id, out var item))
            return item as T;
        LogKit.E($"不存在该id：id = {id},table = {GetType().Name}");
        return null;
    }

    public Dictionary<int, TableItemBase> GetDataDic() => _dataDic;
}

public class TableItemBase;
