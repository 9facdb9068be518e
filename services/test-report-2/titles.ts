// The server's names of the types of test come with and without the words around them.

export const offerOf = (typeName: string) => `新增${typeName.trim().replace(/^新增/, '').replace(/报告$/, '')}报告`;

export const reportTitleOf = (typeName: string) => `${typeName.replace(/(试验报告|试验|报告)$/, '')}试验报告`;
