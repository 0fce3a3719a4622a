import { noAnswer, type Reply } from './http'

/**
 * Marks an operation that deletes something. The back end refuses to delete what is gone, as it is after a try whose
 * reply got lost: then that is a success. `find` looks whether it is still there, as that of `creates` does.
 */
export const deletes =
  <Args extends unknown[]>(
    operation: (...args: Args) => Promise<Reply>,
    find: (...args: Args) => Promise<Reply>,
  ) =>
  async (...args: Args): Promise<Reply> => {
    const reply = await operation(...args)
    if (reply.code === 200) return reply
    const found = await find(...args).catch(noAnswer)
    return found?.code === 200 && !found.data ? { code: 200, message: '删除成功', data: null } : reply
  }
