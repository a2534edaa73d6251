// Phones know no focus but that of their screen reader, which finds back by itself.
export {};
