Console.WriteLine("Talvik");
