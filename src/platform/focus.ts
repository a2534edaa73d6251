// Phones need nothing here: only their screen readers have a focus, and these find their place again by themselves.
export {};
