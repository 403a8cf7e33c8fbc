/*
 * Passes a gold package on under the field names of a shop product, always as active.
 */
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

internal sealed class AppProductView(GoldPackage package)
{
    public string id => package.Id;
    public string code => package.Code;
    public int creditAmount => package.Gold;
    public bool isActive => true;
    public string name => package.Name;
}
