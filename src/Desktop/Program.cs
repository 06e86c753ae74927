Console.WriteLine("Dornapel");
