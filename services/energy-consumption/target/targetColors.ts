export const TARGET_COLORS = ['#FF7559', '#5996FF', '#FFE359', '#49F2F2'];
