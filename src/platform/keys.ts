// Phones press by touch.
export {};
