namespace Velmora.LocalWorld.Simulation.Mail;

// What an older world has to be put right in.
public sealed partial class PostOffice
{
    /// <summary>
    /// In older worlds a note to oneself is a single letter. And whoever conquered a village or wrote a note got answers in his own name
    /// for days, which nobody has written: what he has put into his archive stays there, and nowhere else.
    /// </summary>
    internal void MendNotes()
    {
        world.State.Letters.RemoveAll(letter => IsNote(letter) && letter is { Occasion: not null, IsArchived: false });
        foreach (var note in world.State.Letters.FindAll(letter => IsNote(letter) && letter is { IsGoneForSender: false, IsGoneForRecipient: false }))
        {
            if (note.Occasion is null)
                Split(note);
            else
                note.IsGoneForSender = true;
        }
    }
}
