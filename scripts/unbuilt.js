// Prints the route names that still show the placeholder, one a line.
const { readdirSync, readFileSync } = require('node:fs');
const { join } = require('node:path');

const routes = join(__dirname, '..', 'routes');
const names = readdirSync(routes, { recursive: true })
  .filter(file => file.endsWith('.tsx') && readFileSync(join(routes, file), 'utf8').includes('~/shell/Placeholder'))
  .map(file => file.replace(/\.tsx$/, ''));

for (const name of names.sort()) console.log(name);
