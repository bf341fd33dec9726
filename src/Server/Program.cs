Console.WriteLine("PawBrawl");
