namespace Varnel.Ostrel;

/// <summary>Our other apps have no desktop versions, so none of them is installed here.</summary>
public static class ManagedOtherApps
{
    public static bool IsInstalled(string packageName) => false;
}
