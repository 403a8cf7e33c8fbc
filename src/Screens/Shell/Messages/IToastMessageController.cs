namespace DODezade.Interfaces;

/// <summary>Short messages over the screen.</summary>
public interface IToastMessageController
{
    /// <summary>Queues a text that is translated already.</summary>
    void ShowMessage(string messageText, ToastMessageType messageType);
}

public enum ToastMessageType
{
    Success = 0,
    Warning = 1,
    Error = 2,
}
