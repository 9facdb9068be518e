export { default as zhCN } from 'zod/v4/locales/zh-CN.js';
