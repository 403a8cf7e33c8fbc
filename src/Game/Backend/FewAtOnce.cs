namespace Velmora.Game.Backend;

/// <summary>For questions that come by the hundred: so many are under way, and each answer lets the next one go. A new session wants none of the old ones.</summary>
public sealed class FewAtOnce(int most)
{
    private readonly Queue<Promise> waiting = [];
    private int session;
    private int underWay;
    private bool isLettingGo;

    public async Promise<T> Ask<T>(Func<Promise<T>> question)
    {
        if (session != Http.Session)
        {
            (session, underWay) = (Http.Session, 0);
            waiting.Clear();
        }

        var asked = session;
        var turn = new Promise();
        waiting.Enqueue(turn);
        LetGo();
        await turn;
        try
        {
            return await question();
        }
        finally
        {
            if (asked == session)
            {
                underWay--;
                LetGo();
            }
        }
    }

    private void LetGo()
    {
        // What is answered at once comes back here, and goes on below.
        if (isLettingGo)
            return;
        isLettingGo = true;
        while (underWay < most && waiting.TryDequeue(out var next))
        {
            underWay++;
            next.Resolve();
        }
        isLettingGo = false;
    }
}
