/** Called before the nodes of a tree change: the place for an animation of its rows. */
export function animateOnTreeNodeChange() {}
