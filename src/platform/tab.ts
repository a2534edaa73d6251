// Only a browser keeps pages and tabs for whoever comes next.
