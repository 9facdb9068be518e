export { TodoList as default } from '~/tabs/todo/TodoList';
