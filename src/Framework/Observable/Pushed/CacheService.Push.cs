using RADadedudev.Shared;

namespace RADadedudev;

// Changes that a server pushes.
public static partial class CacheService
{
    /// <summary>Reads the content of one entry into its object. Without somebody who can, pushed changes are refused.</summary>
    public static Action<ServerObject, MessageForClient.SerializedObjectInformation> DecodeServerObject { get; set; } = static (_, _) =>
        throw new NotSupportedException("Don't know how to decode!");

    /// <summary>
    /// Brings the objects of a message up to date, and then tells their observers once, also when something failed. What is older
    /// than an object already is changes nothing.
    /// </summary>
    public static List<ServerObject>? Fill(MessageForClient msg, List<ServerObject>? newFilledObjects = null)
    {
        ArgumentNullException.ThrowIfNull(msg);
        VXObservable.manuallyTriggerNotifications = true;
        try
        {
            long time = msg.time;
            foreach (var entry in msg.objects)
                Fill(entry, ref time, newFilledObjects);
        }
        finally
        {
            VXObservable.TriggerAllNotifications();
        }

        return newFilledObjects;
    }

    private static void Fill(MessageForClient.SerializedObjectInformation entry, ref long time, List<ServerObject>? newFilledObjects)
    {
        var list = entry.isCollection && Get(entry.className, $"{entry.className}:dummy", fetchIfMissing: false) is { } element
            ? (ServerObject)Activator.CreateInstance(typeof(Collection<>).MakeGenericType(element.GetType()))!
            : null;
        if ((entry.isCollection && list is null)
            || Get(entry.isCollection ? "Collection" : entry.className, entry.uniqueId, fetchIfMissing: false, newObjectToUse: list) is not { } filled)
            return;
        newFilledObjects?.Add(filled);

        var infos = filled.objectInfos;
        if (entry.serial > 0 && entry.serial < infos.serialNumber)
            return;
        if (!entry.isCollection && entry.timestamp > 0)
        {
            time = entry.timestamp;
            if (time < infos.lastFilledTime)
                return;
        }

        if (entry.serial > 0)
            infos.serialNumber = entry.serial;
        infos.isDeleted = entry.isDeleted;
        if (entry.isDeleted)
            infos.serialNumber = 0;
        infos.lastFilledTime = Math.Max(infos.lastFilledTime, time);
        DecodeServerObject(filled, entry);
    }
}
