const fs = require('node:fs');
const path = require('node:path');

const PACKAGE = 'es-toolkit';

/** The module of each function, as the package's own entry imports it. */
const entry = fs.readFileSync(path.join(path.dirname(require.resolve(PACKAGE)), 'index.mjs'), 'utf8');
const modules = new Map(
  [...entry.matchAll(/^import \{ (.+) \} from "\.\/(.+)\.mjs";$/gm)].flatMap(([, names, file]) =>
    names.split(', ').map(name => [name, `${PACKAGE}/${file}`]),
  ),
);

/** A Babel plugin. Metro bundles all that a module imports: one function from the package's entry would bring two hundred. */
module.exports = ({ types }) => ({
  name: 'import-by-function',
  visitor: {
    ImportDeclaration(statement) {
      const { source, specifiers, importKind } = statement.node;
      if (source.value !== PACKAGE || importKind === 'type') return;
      const values = specifiers.filter(specifier => specifier.importKind !== 'type');
      statement.replaceWithMultiple(
        values.map(specifier => {
          const module = modules.get(specifier.imported?.name);
          if (!module) throw statement.buildCodeFrameError(`Import the functions of ${PACKAGE} one by one, under their own names.`);
          return types.importDeclaration([specifier], types.stringLiteral(module));
        }),
      );
    },
  },
});
