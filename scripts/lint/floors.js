/** The rooms of `core/`, from the bottom up. A room imports only from floors below its own. */
module.exports = [
  ['tools', 'config', 'errors'],
  ['device', 'figure'],
  ['login', 'state', 'list'],
  ['api', 'tree'],
  ['kit'],
  ['navigation', 'notice', 'date'],
  ['query'],
  ['store', 'form', 'catalogue'],
  ['session', 'ui'],
  ['paging', 'chart', 'media', 'scan', 'map', 'camera'],
  ['speech'],
  ['pick'],
  ['people', 'equipment', 'period'],
  ['fields', 'analysis'],
  ['workflow', 'measure'],
  ['testing'],
];
