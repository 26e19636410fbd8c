Console.WriteLine("Preview");
