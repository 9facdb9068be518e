// Gives five kinds of work on the workspace screen a tile of 36 points, each with a colour of its
// own.
module.exports = {
  tiles: {
    'new-app/features/workspace/img': {
      ic_alarm: ['#DE3202', 'siren'],
      ic_patrol: ['#5EB627', 'route'],
      ic_flaw: ['#FA8C16', 'warning'],
      ic_repair: ['#027BDE', 'wrench'],
      ic_clean_task: ['#27B6A8', 'panel + check'],
    },
  },
  sizes: { 'new-app/features/workspace/img': 36 },
};
