namespace System.Runtime.CompilerServices;

/// <summary>Lets records compile for the old framework that compiler add-ins run on.</summary>
static class IsExternalInit;
