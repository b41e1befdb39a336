namespace Client.Tests.Assets;

enum Fault { None, Refused, Busy, Cut, CutUnnoticed, Damaged, HangUp }
