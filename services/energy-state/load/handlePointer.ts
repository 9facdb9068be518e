interface Label {
  /** From the axis downward. */
  margin?: number;
  formatter?: (at: { value: number }) => string;
}

/** An axis pointer that a finger drags by its handle. */
export const handlePointer = (color: string, handle: { size: number; margin: number }, label?: Label) => ({
  snap: true,
  lineStyle: { color, opacity: 0.5, width: 2 },
  label: { show: true, backgroundColor: color, ...label },
  handle: { show: true, color, ...handle },
});
